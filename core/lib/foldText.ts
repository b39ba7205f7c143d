/** Letters that Unicode doesn't take apart into a plain one and its mark. */
const PLAIN: Readonly<Record<string, string>> = { ł: 'l', ø: 'o', đ: 'd', ð: 'd', ı: 'i', ß: 'ss', æ: 'ae', œ: 'oe' };

/** The text as it is typed into a search: in small letters without accents, so that "luk" finds "Łukasz". */
export function foldText(text: string): string {
  const small = text.toLowerCase();
  if (!/[\u0080-\uffff]/.test(small)) return small; // the usual one, quickly: pickers fold thousands at each key
  const letters = small.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
  return letters.replace(/[łøđðıßæœ]/g, (letter) => PLAIN[letter]!);
}
