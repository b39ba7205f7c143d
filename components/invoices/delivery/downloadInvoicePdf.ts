/*
 * Draws the PDF from a copy of the paper, so the displayed document keeps its parts; a failure is
 * logged, then thrown on to the caller.
 */
import { saveFile } from '#core/api/saveFile.ts';
import { buildInvoicePdf } from './buildInvoicePdf.ts';
import { copyPaper } from './copyPaper.ts';

/** Saves an invoice's document as "<name>.pdf". */
export async function downloadInvoicePdf(paper: HTMLElement, name: string): Promise<void> {
  try {
    saveFile(await buildInvoicePdf(copyPaper(paper)), `${name}.pdf`);
  } catch (error) {
    console.error('[invoice-pdf] download failed:', error);
    throw error;
  }
}
