import { type ESTree, type Plugin, parseAst, Visitor } from 'vite';

/** What nobody here calls, by the file of the authentication client that holds it. */
const unused = {
  GoTrueAdminApi: /^(?!signOut$)/,
  GoTrueClient: /passkey|web3|ethereum|solana/i,
  webauthn: /./,
};

/**
 * The authentication client brings passkeys, wallets and the administration of accounts, 7 KB that everybody would load
 * before she can sign in. All hang on the class that signs in, where no bundler can tell what is called: so the build
 * empties these functions, and what only they need stays away by itself.
 */
export function leanAuthClient(): Plugin {
  const whole = new Set(Object.keys(unused));
  return {
    name: 'lean-auth-client',
    apply: 'build',
    transform: {
      filter: { id: /@supabase\/auth-js\/.+\/(GoTrueAdminApi|GoTrueClient|webauthn)\.js$/ },
      handler(code, file) {
        const name = file.replace(/^.*\/|\.js$/g, '') as keyof typeof unused;
        const bodies: ESTree.Span[] = [];
        const add = (called: ESTree.Node | null, body: ESTree.Span | null) => {
          if (called?.type === 'Identifier' && unused[name].test(called.name) && body) bodies.push(body);
        };
        new Visitor({
          FunctionDeclaration: ({ id, body }) => add(id, body),
          MethodDefinition: ({ kind, key, value }) => kind === 'method' && add(key, value.body),
        }).visit(parseAst(code));
        if (bodies.length > 0) whole.delete(name);
        return bodies.reduceRight(
          (left, { start, end }) => `${left.slice(0, start)}{throw Error('Left out')}${left.slice(end)}`,
          code,
        );
      },
    },
    // An update of the client may have renamed them.
    renderStart() {
      if (whole.size > 0)
        this.error(`The authentication client is loaded with what nobody calls: ${[...whole].join(', ')}`);
    },
  };
}
