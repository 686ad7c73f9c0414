// `npm start`: installs and builds what is missing, then serves the application with its local backend.
import { spawn } from 'node:child_process';
import { buildForSandbox, installPackages } from './installed.mjs';

const args = process.argv.slice(2);
const isDeveloping = args.includes('--dev');

installPackages();
if (!isDeveloping) buildForSandbox();

const port = /--port[ =](\d+)/.exec(args.join(' '))?.[1];
const start = (...command) =>
  spawn('node', command, { stdio: 'inherit', env: { ...process.env, SANDBOX_PORT: port } });
const parts = [start('--import', 'tsx', 'sandbox/main.ts', ...args)];
if (isDeveloping) parts.push(start('node_modules/vite/bin/vite.js', '--mode', 'sandbox'));
const stop = () => {
  for (const part of parts) part.kill();
};
for (const part of parts) {
  part.on('exit', (status) => {
    stop();
    process.exitCode ??= status ?? 0;
  });
}
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
