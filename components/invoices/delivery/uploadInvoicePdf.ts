/*
 * Turns a copied document into a PDF and uploads it as a single file.
 */
import { uploadInvoiceFiles } from '#core/services/files.ts';
import { buildInvoicePdf } from './buildInvoicePdf.ts';

/** Stores the PDF of a copied document, and gives its path. */
export async function uploadInvoicePdf(copy: HTMLElement, name: string): Promise<string> {
  try {
    const pdf = await buildInvoicePdf(copy);
    const answer = await uploadInvoiceFiles([new File([pdf], `${name}.pdf`, { type: 'application/pdf' })]);
    // A refused upload comes back as an answer; throwing sends it down the same logged path as a
    // PDF that couldn't be built.
    if (!answer.success) throw new Error(answer.message ?? 'It could not be stored.');
    return answer.files[0]!.file_path;
  } catch (error) {
    console.error('[invoice-pdf] generation/upload failed:', error);
    throw error;
  }
}
