import { isWorkbook } from './isWorkbook.ts';
import { readTextLines } from './readTable.ts';
import type { WorkbookAnswer } from './workbookWorker.ts';

/** The cells of each line of a text file or of a workbook's first sheet, blank ones too. Throws for any other file. */
export async function readSpreadsheet(file: Blob): Promise<string[][]> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  return isWorkbook(bytes) ? readAside(bytes) : readTextLines(bytes);
}

/** Thousands of lines take a second or two, in which the page goes on. */
function readAside(bytes: Uint8Array<ArrayBuffer>): Promise<string[][]> {
  const worker = new Worker(new URL('workbookWorker.ts', import.meta.url), { type: 'module' });
  const lines = new Promise<string[][]>((resolve, reject) => {
    worker.addEventListener('message', ({ data }: MessageEvent<WorkbookAnswer>) => {
      if ('lines' in data) resolve(data.lines);
      else reject(new Error(data.error));
    });
    worker.addEventListener('error', () => reject(new Error('The workbook could not be read.')));
  });
  worker.postMessage(bytes, [bytes.buffer]); // handed over, not copied
  return lines.finally(() => worker.terminate());
}
