// Builds the desktop program into dist/desktop: `electron dist/desktop` starts it, and so does the stand-in.
import { cpSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { builtinModules } from 'node:module';
import { build } from 'vite';

const FOLDER = 'dist/desktop';
const { GIT_BASE_DIR = '~/projects' } = process.env;

// The page has an address of its own, so it must be told the server's.
const server = process.env.API_BASE ?? `http://localhost:${process.env.PORT ?? 4321}`;
process.env.API_BASE = server;
process.env.SOCKET_BASE ??= `${server}/tallowmere-api-socket-server`;
process.env.CHAT_FILES_BASE ??= `${server}/files`;

/** Builds programs that run beside the page, each a file that needs nothing but Electron. */
async function buildPrograms(outDir, input) {
  await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    define: { __GIT_BASE_DIR__: JSON.stringify(GIT_BASE_DIR) },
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

rmSync(FOLDER, { recursive: true, force: true });
await build({ logLevel: 'warn', build: { outDir: `${FOLDER}/app` } });
await buildPrograms(`${FOLDER}/app`, { main: 'app/background/main.ts' });
await buildPrograms(`${FOLDER}/app`, { bridge: 'app/bridge/bridge.ts' });
cpSync('app/background/resources', `${FOLDER}/resources`, { recursive: true });
const { name, productName, version, description } = JSON.parse(readFileSync('package.json', 'utf8'));
writeFileSync(
  `${FOLDER}/package.json`,
  JSON.stringify({ name, productName, version, description, main: 'app/main.cjs' }, undefined, 2),
);

// Stands in for Electron where its binary cannot be had.
await buildPrograms('dist/standin', { electron: 'desktop-standin/electron.ts' });
