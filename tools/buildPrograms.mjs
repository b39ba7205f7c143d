import { builtinModules } from 'node:module';
import { build } from 'vite';

/**
 * Builds programs that run beside the page, each a file that needs nothing but Electron. `licences` names the file for the
 * licences of their libraries; without it, none is written.
 */
export async function buildPrograms(outDir, input, licences) {
  const { GIT_BASE_DIR = '~/projects', API_BASE = '', WEB_BASE = API_BASE, TOUR_VIDEO_URL = '' } = process.env;
  const settings = { GIT_BASE_DIR, API_BASE, WEB_BASE, TOUR_VIDEO_URL };
  await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    define: Object.fromEntries(Object.entries(settings).map(([name, value]) => [`__${name}__`, JSON.stringify(value)])),
    ssr: { noExternal: true, external: ['electron'] },
    build: {
      ssr: true,
      target: 'node20',
      outDir,
      emptyOutDir: false,
      license: licences ? { fileName: licences } : false,
      rolldownOptions: {
        input,
        external: ['electron', ...builtinModules.flatMap((name) => [name, `node:${name}`])],
        output: { format: 'cjs', entryFileNames: '[name].cjs', codeSplitting: false },
      },
    },
  });
}
