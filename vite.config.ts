import tailwindcss from '@tailwindcss/vite';
import react from '@vitejs/plugin-react';
import { type BuildEnvironmentOptions, defineConfig } from 'vite';
import { contentSecurityPolicy } from './tools/contentSecurityPolicy.ts';
import { firstLoadLimit } from './tools/firstLoadLimit.ts';
import { joinParts } from './tools/joinParts.ts';
import { moreLicences } from './tools/moreLicences.ts';
import { pageFiles } from './tools/pageFiles.ts';
import { settingsFromEnvironment } from './tools/settings.ts';
import { singleIcons } from './tools/singleIcons.ts';

const settings = settingsFromEnvironment(process.env);
/** Browser tests sign in at the demo, whose operator is user 3. */
const ofTests = settingsFromEnvironment({ OPERATOR_USER_IDS: '3', ...process.env });

/** React changes less often than the client: browsers keep it over an update. All else that a page begins with is one file. */
const codeSplitting = {
  groups: [
    { name: 'react', test: /node_modules[\\/](react|react-dom|scheduler)[\\/]/, priority: 2 },
    { name: 'client', tags: ['$initial' as const], priority: 1 },
    { name: joinParts(), debugName: 'joinParts', includeDependenciesRecursively: false },
  ],
};
const rolldownOptions = { output: { codeSplitting } };

/** What `vite build --mode <name>` makes. */
const builds: Record<string, BuildEnvironmentOptions> = {
  production: { outDir: 'dist/web', rolldownOptions, license: { fileName: 'licences/libraries.txt' } },
  // The web client with its page /gallery, for browser tests.
  gallery: { outDir: 'dist/gallery', rolldownOptions },
  sandbox: { outDir: 'dist/sandbox', target: 'node20', ssr: 'sandbox/main.ts' },
};

/** The local one, for `npm run dev`. */
const server = `http://localhost:${process.env.PORT ?? 4321}`;

export default defineConfig(({ mode }) => ({
  // Absolute, so that a page on a deep path such as /reset-password/<token> finds its parts.
  base: '/',
  publicDir: mode === 'sandbox' ? false : 'app/public',
  define: {
    __SETTINGS__: JSON.stringify(mode === 'gallery' ? ofTests : settings),
    'import.meta.env.API_BASE': JSON.stringify(settings.API_BASE), // index.html names it
  },
  plugins:
    mode === 'sandbox'
      ? []
      : [
          { ...singleIcons(), apply: 'build' as const },
          react(),
          tailwindcss(),
          contentSecurityPolicy(settings),
          firstLoadLimit(),
          pageFiles(),
          mode === 'production' && moreLicences('licences/fonts-and-more.txt'),
        ],
  build: {
    target: 'es2023',
    assetsInlineLimit: 0,
    chunkSizeWarningLimit: 1000, // kB: what makes PDFs is large, and loads on demand; `firstLoadLimit` guards the rest
    ...builds[mode],
  },
  worker: { format: 'es' },
  server: {
    proxy: {
      // It answers whole addresses, so it needs the name by which the page called it.
      '^/(api|files|mails|quickbooks|google-calendar|slack-api)(/|$)': { target: server, changeOrigin: false },
      '/tallowmere-api-socket-server': { target: server, ws: true },
    },
  },
}));
