import react from '@vitejs/plugin-react';
import icons from 'unplugin-icons/vite';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  plugins: [react(), icons({ compiler: 'jsx', jsx: 'react' })],
  publicDir: 'assets/public',
  build: { target: 'chrome120', assetsInlineLimit: 0 },
  test: { include: ['{src,sandbox,contract,tools}/**/*.test.{ts,tsx}'], environment: 'node' },
});
