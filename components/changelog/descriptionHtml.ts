import { holdsTag } from '#core/lib/tags.ts';

/** A feature's description as markup. Who wrote it without any tag reads it as it was typed. */
export const descriptionHtml = (description: string) =>
  holdsTag(description) ? description : description.replaceAll('<', '&lt;').replace(/\r?\n/g, '<br>');
