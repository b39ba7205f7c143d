import { readWorkbook } from './readWorkbook.ts';

/** What comes back for the bytes of a workbook. */
export type WorkbookAnswer = { readonly lines: string[][] } | { readonly error: string };

const answer = (message: WorkbookAnswer) => globalThis.postMessage(message);

globalThis.addEventListener('message', ({ data }: MessageEvent<Uint8Array>) => {
  readWorkbook(data).then(
    (lines) => answer({ lines }),
    (error: unknown) => answer({ error: String(error) }),
  );
});
