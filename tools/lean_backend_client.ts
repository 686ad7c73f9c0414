import { type ESTree, type Plugin, parseAst, Visitor } from 'vite';

/** What nobody here calls, by the file of the backend's client that holds it. */
const unused = {
  'auth-js/dist/module/GoTrueAdminApi.js': /^(?!signOut$)/,
  'auth-js/dist/module/GoTrueClient.js':
    /passkey|web3|ethereum|solana|anonymous|oauth|idtoken|sso|withotp|identit|provider|authorization|claims|fetchjwk|reauthenticate|setsession|sessionfromurl/i,
  'auth-js/dist/module/lib/webauthn.js': /./,
  // Beside procedures the types of `RestClient` name all that is left.
  'postgrest-js/dist/index.mjs':
    /^(upsert|update|delete|explain|csv|geojson|rollback|maxAffected|stripNulls|textSearch|contain|overlaps|match|regex|isDistinct|range.|i?like.)/,
  // Files are stored and lent by a link.
  'storage-js/dist/index.mjs':
    /^(vectors|analytics|.*(Bucket|Vector|Index|PublicUrl|SignedUpload|ToSigned)|list|download|exists|info|copy|move|remove|update$|asStream|applyTransform)/,
};

/**
 * The backend's client brings passkeys, wallets, other ways to sign in and to ask, and the administration of accounts: 9
 * KB that everybody would load before she can sign in, and 4 more with the first picture. All hang on classes where no
 * bundler can tell what is called: so the build empties these functions, and what only they need stays away by itself.
 */
export function leanBackendClient(): Plugin {
  const whole = new Set(Object.keys(unused));
  return {
    name: 'lean-backend-client',
    apply: 'build',
    transform: {
      filter: { id: /@supabase/ },
      handler(code, file) {
        const [part, names] = Object.entries(unused).find(([end]) => file.endsWith(end)) ?? [];
        if (!part) return null;
        const bodies: ESTree.Span[] = [];
        const add = (called: ESTree.Node | null, body: ESTree.Span | null) => {
          if (called?.type === 'Identifier' && names?.test(called.name) && body) bodies.push(body);
        };
        new Visitor({
          FunctionDeclaration: ({ id, body }) => add(id, body),
          MethodDefinition: ({ kind, key, value }) => kind !== 'constructor' && add(key, value.body),
        }).visit(parseAst(code));
        if (bodies.length > 0) whole.delete(part);
        return bodies.reduceRight(
          (left, { start, end }) => `${left.slice(0, start)}{throw Error('Left out')}${left.slice(end)}`,
          code,
        );
      },
    },
    // An update of the client may have renamed them.
    renderStart() {
      if (whole.size > 0)
        this.error(`The backend's client is loaded with what nobody calls: ${[...whole].join(', ')}`);
    },
  };
}
