// Builds what stands in for Electron where its binary cannot be had: `node -r ./dist/standin/electron.cjs <program>`.
import { buildPrograms } from './buildPrograms.mjs';

await buildPrograms('dist/standin', { electron: 'desktop/standin/electron.ts' });
