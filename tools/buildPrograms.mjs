import { builtinModules } from 'node:module';
import { build } from 'vite';

/** Builds programs that run beside the page, each a file that needs nothing but Electron. */
export async function buildPrograms(outDir, input) {
  const { GIT_BASE_DIR = '~/projects', API_BASE = '' } = process.env;
  await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    define: { __GIT_BASE_DIR__: JSON.stringify(GIT_BASE_DIR), __API_BASE__: JSON.stringify(API_BASE) },
    ssr: { noExternal: true, external: ['electron'] },
    build: {
      ssr: true,
      target: 'node20',
      outDir,
      emptyOutDir: false,
      rolldownOptions: {
        input,
        external: ['electron', ...builtinModules.flatMap((name) => [name, `node:${name}`])],
        output: { format: 'cjs', entryFileNames: '[name].cjs', codeSplitting: false },
      },
    },
  });
}
