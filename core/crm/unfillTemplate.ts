import { type TemplateLead } from '../lib/leads/fillTemplate.ts';
import type { LeadCreative } from '../records/lead.ts';

/** Shorter values stand in too many words by chance. */
const SHORTEST = 3;

/** These are written without blanks between words. */
const UNSPACED = String.raw`[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Thai}]`;
const LETTER = String.raw`(?!${UNSPACED})[\p{L}\p{M}\p{N}_]`;

const escaped = (text: string) => text.replace(/[$()*+.?[\\\]^{|}/]/g, String.raw`\$&`);
const startsWord = (value: string) => new RegExp(`^${LETTER}`, 'u').test(value);
const endsWord = (value: string) => new RegExp(`${LETTER}$`, 'u').test(value);

/** Makes a template of a message that was written to one lead: its values give way to placeholders, as whole words. */
export function unfillTemplate(text: string, lead: TemplateLead, sender = '', creative?: LeadCreative | null): string {
  const pairs = [
    [lead.name, '{name}'],
    [lead.my_company, '{my_company}'],
    [lead.company_name, '{their_company}'],
    [sender, '{sender}'],
    [creative?.headline, '{headline}'],
    [lead.ad_creative, '{creative}'],
    [lead.source_detail, '{campaign}'],
  ] as const;
  const values = pairs
    .map(([value, placeholder]) => ({ value: value?.trim() ?? '', placeholder }))
    .filter(({ value }) => value.length >= SHORTEST)
    .sort((one, other) => other.value.length - one.value.length);
  if (values.length === 0) return text;

  const words = values.map(({ value }) => {
    const before = startsWord(value) ? `(?<!${LETTER})` : '';
    const after = endsWord(value) ? `(?!${LETTER})` : '';
    return before + escaped(value) + after;
  });
  // Placeholders come first, so that nothing within them is replaced.
  const found = new RegExp(String.raw`\{\w+\}|${words.join('|')}`, 'gu');
  return text.replace(found, (match) => values.find(({ value }) => value === match)?.placeholder ?? match);
}
