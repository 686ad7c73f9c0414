import { parseArgs } from 'node:util';
import { seedAccounts, seedPassword } from './account/seeds';
import { startSandbox } from './server';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '5180' },
    fresh: { type: 'boolean', default: false },
    dev: { type: 'boolean', default: false },
  },
});

const sandbox = await startSandbox({
  port: Number(values.port),
  dataFile: '.sandbox/data.json',
  fresh: values.fresh,
  appFolder: 'dist',
}).catch((failure) => {
  if (failure.code !== 'EADDRINUSE') throw failure;
  console.error(`Port ${values.port} is in use. Choose another one: npm start -- --port 5181`);
  process.exit(1);
});

// While somebody develops, the application has an address of its own, which its server prints.
const addresses = [!values.dev && `Tuvela       ${sandbox.url}`, `Operator     ${sandbox.url}/operator`];

console.log(`
${addresses.filter(Boolean).join('\n')}

Password of every account: ${seedPassword}
${seedAccounts.map(({ email, fullName }) => `  ${email.padEnd(24)} ${fullName}`).join('\n')}
`);

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, async () => {
    await sandbox.close();
    process.exit();
  });
}
