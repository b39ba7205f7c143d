/**
 * For names of files: marks that turn the direction of writing would let "invoice-fdp.exe" read as a PDF. Hebrew and
 * Arabic letters need none to run in their own direction.
 */
export function withoutDirectionMarks(text: string): string {
  return text.replace(/\p{Bidi_Control}/gu, '');
}
