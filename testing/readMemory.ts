import type { Page } from 'playwright-core';

/** All texts that the programs of a page still hold in memory, as one. */
export async function readMemory(page: Page): Promise<string> {
  const chunks: string[] = [];
  const inspector = await page.context().newCDPSession(page);
  inspector.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk));
  await inspector.send('HeapProfiler.takeHeapSnapshot');
  await inspector.detach();
  return chunks.join('');
}
