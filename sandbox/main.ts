import { startSandbox } from './startSandbox.ts';

const { PORT = '4321', SNAPSHOT = '.sandbox/demo.json', BUNDLE = 'dist/web' } = process.env;

const { url } = await startSandbox({ port: Number(PORT), snapshot: SNAPSHOT, bundle: BUNDLE });
console.log(`[Sandbox] ${url}`);
