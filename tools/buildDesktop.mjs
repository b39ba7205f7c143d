// Builds the desktop program into dist/desktop: `electron dist/desktop` starts it.
import { cpSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { build } from 'vite';
import { buildPrograms } from './buildPrograms.mjs';

const FOLDER = 'dist/desktop';

// The page has an address of its own, so it must be told the server's.
process.env.API_BASE ||= `http://localhost:${process.env.PORT ?? 4321}`;

rmSync(FOLDER, { recursive: true, force: true });
await build({ logLevel: 'warn', build: { outDir: `${FOLDER}/app` } });
await buildPrograms(`${FOLDER}/app`, { main: 'desktop/host/main.ts' }, 'licences/program.txt');
await buildPrograms(`${FOLDER}/app`, { bridge: 'desktop/bridge/bridge.ts' });
await buildPrograms(`${FOLDER}/claude-mcp`, { server: 'desktop/agent-tools/server.ts' }, 'licences.txt');
cpSync('desktop/host/resources', `${FOLDER}/resources`, { recursive: true });
const { name, productName, version, description } = JSON.parse(readFileSync('package.json', 'utf8'));
// Run from source, it keeps its settings and sign-ins under a name of its own, beside those of an installed program.
const program = { name, productName: `${productName} Dev`, version, description, main: 'app/main.cjs' };
writeFileSync(`${FOLDER}/package.json`, JSON.stringify(program, undefined, 2));
