// `npm start`: installs and builds what is missing, then serves the application with its local backend.
import { spawn } from 'node:child_process';
import { installPackages, run } from './installed.mjs';

const args = process.argv.slice(2);
const isDeveloping = args.includes('--dev');

installPackages();
if (!isDeveloping) run('npx', 'vite', 'build', '--logLevel', 'warn');

const parts = [
  spawn('node', ['--import', 'tsx', 'sandbox/main.ts', ...args.filter((arg) => arg !== '--dev')], {
    stdio: 'inherit',
  }),
];
if (isDeveloping) parts.push(spawn('npx', ['vite'], { stdio: 'inherit' }));
for (const part of parts) part.on('exit', (status) => process.exit(status ?? 0));
for (const signal of ['SIGINT', 'SIGTERM']) {
  process.on(signal, () => {
    for (const part of parts) part.kill(signal);
  });
}
