import { readFileSync } from 'node:fs';
import { build, type Rolldown } from 'vite';
import { expect, test } from 'vitest';

const PACKAGE = /node_modules\/((?:@[^/]+\/)?[^/]+)\//g;
const packagesIn = (text: string) => [...text.matchAll(PACKAGE)].map(([, name]) => name!);

test('the client brings the licence of each library and typeface, and of what html2pdf.js has within', async () => {
  // Two small parts of it, of which one draws with the typefaces.
  const input = ['components/invoices/delivery/buildInvoicePdf.ts', 'core/lib/readWorkbook.ts'];
  const options = {
    write: false,
    minify: false,
    rolldownOptions: { input, preserveEntrySignatures: 'allow-extension' as const },
  };
  const { output } = (await build({ logLevel: 'silent', build: options })) as Rolldown.RolldownOutput;
  const files = output.flatMap((file) => (file.type === 'chunk' ? file.moduleIds : file.originalFileNames));
  const within = readFileSync('node_modules/html2pdf.js/dist/html2pdf.js', 'utf8');
  const needed = new Set([...files, within].flatMap(packagesIn));
  expect([...needed]).toEqual(expect.arrayContaining(['@fontsource/figtree', '@e965/xlsx', 'jspdf']));

  const lists = output.flatMap((file) =>
    /^licences\/.*txt$/.test(file.fileName) && 'source' in file ? file.source : [],
  );
  const titles = [...lists.join('\n').matchAll(/^## (\S+) .*\n\n(?!##)/gm)].map(([, name]) => name);
  expect([...needed].filter((name) => !titles.includes(name))).toEqual([]);
});
