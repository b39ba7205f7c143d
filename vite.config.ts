import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { contentSecurityPolicy } from './tools/contentSecurityPolicy.ts';
import { settingsFromEnvironment } from './tools/settings.ts';

const settings = settingsFromEnvironment(process.env);

export default defineConfig(({ isSsrBuild, mode }) => ({
  // Absolute, so that a page on a deep path such as /reset-password/<token> finds its parts.
  base: '/',
  define: { __SETTINGS__: JSON.stringify(settings) },
  plugins: isSsrBuild ? [] : [react(), tailwindcss(), contentSecurityPolicy(settings)],
  build: isSsrBuild
    ? { outDir: 'dist/sandbox', target: 'node20', ssr: 'sandbox/main.ts' }
    : { outDir: mode === 'gallery' ? 'dist/gallery' : 'dist/web', target: 'es2023', assetsInlineLimit: 0 },
  server: {
    proxy: {
      '^/(api|files|mails|slack-api)(/|$)': 'http://localhost:4321',
      '/tallowmere-api-socket-server': { target: 'http://localhost:4321', ws: true },
    },
  },
}));
