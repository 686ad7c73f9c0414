import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type ESTree, parseSync } from 'vite';

type Type = ESTree.TSType | ESTree.TSInterfaceDeclaration | undefined;

/** What the contract declares, by name: there is no other list of types to keep up with. */
const declared = new Map<string, Type>();

for (const file of readdirSync('contract', { recursive: true, encoding: 'utf8' })) {
  if (!file.endsWith('.ts')) continue;
  for (const statement of parseSync(file, readFileSync(join('contract', file), 'utf8')).program.body) {
    const found = statement.type === 'ExportNamedDeclaration' ? statement.declaration : statement;
    if (found?.type !== 'TSTypeAliasDeclaration' && found?.type !== 'TSInterfaceDeclaration') continue;
    const { name } = found.id;
    const type = found.type === 'TSTypeAliasDeclaration' ? found.typeAnnotation : found;
    // Two files may use one name for different things: then anything fits.
    declared.set(name, declared.has(name) ? undefined : type);
  }
}

const nameOf = (node: ESTree.Node): string =>
  node.type === 'Identifier' ? node.name : node.type === 'Literal' ? String(node.value) : '';

/** The fields of an object, with those that it inherits. */
function fieldsOf(type: Type): ESTree.TSPropertySignature[] {
  if (type?.type === 'TSTypeReference') return fieldsOf(declared.get(nameOf(type.typeName)));
  const isInterface = type?.type === 'TSInterfaceDeclaration';
  const inherited = isInterface ? type.extends.map(({ expression }) => declared.get(nameOf(expression))) : [];
  const own = isInterface ? type.body.body : type?.type === 'TSTypeLiteral' ? type.members : [];
  return [...inherited.flatMap(fieldsOf), ...own.filter((member) => member.type === 'TSPropertySignature')];
}

export const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

function fits(value: unknown, type: Type): boolean {
  switch (type?.type) {
    case 'TSStringKeyword':
    // One of a list of codes.
    case 'TSIndexedAccessType':
      return typeof value === 'string';
    case 'TSNumberKeyword':
      return Number.isFinite(value);
    case 'TSBooleanKeyword':
      return typeof value === 'boolean';
    case 'TSNullKeyword':
      return value === null;
    case 'TSLiteralType':
      return 'value' in type.literal && typeof value === typeof type.literal.value;
    case 'TSTypeOperator':
      return type.operator === 'keyof' ? typeof value === 'string' : fits(value, type.typeAnnotation);
    case 'TSParenthesizedType':
      return fits(value, type.typeAnnotation);
    case 'TSArrayType':
      return Array.isArray(value) && value.every((each) => fits(each, type.elementType));
    case 'TSUnionType':
      return type.types.some((each) => fits(value, each));
    case 'TSIntersectionType':
      return type.types.every((each) => fits(value, each));
    case 'TSTypeReference': {
      const name = nameOf(type.typeName);
      return ['Record', 'Partial', 'Readonly'].includes(name)
        ? isObject(value)
        : fits(value, declared.get(name));
    }
    case 'TSMappedType':
    case 'TSTypeLiteral':
    case 'TSInterfaceDeclaration':
      return (
        isObject(value) &&
        fieldsOf(type).every(({ key, optional, typeAnnotation }) => {
          const held = value[nameOf(key)];
          return held === undefined ? optional : fits(held, typeAnnotation?.typeAnnotation);
        })
      );
    default:
      return true;
  }
}

/** Whether it fits what stands there in the contract, such as `AppProcedures[name]['params']`, if anything does. */
export function isWanted(value: unknown, first: string, ...path: string[]): boolean {
  let type = declared.get(first);
  for (const name of path) {
    type = fieldsOf(type).find(({ key }) => nameOf(key) === name)?.typeAnnotation?.typeAnnotation;
  }
  return fits(value, type);
}
