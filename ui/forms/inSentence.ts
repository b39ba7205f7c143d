/** A label as it stands within a sentence: "Copy password", but "Copy URL" and "Copy Backup PIN". */
export const inSentence = (label: string): string => (/^\p{Lu}\p{Ll}+$/u.test(label) ? label.toLowerCase() : label);
