import { copyText } from '#core/lib/copyText.ts';
import { getWebUrl } from '#core/lib/links.ts';

/** Puts the public address of the page in view on the clipboard; says whether that went well. */
export const copyPageLink = (): Promise<boolean> => copyText(getWebUrl());
