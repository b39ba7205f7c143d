import type { Lead, LeadCreative } from '../../records/lead.ts';

export type TemplateLead = Pick<Lead, 'name' | 'company_name' | 'my_company' | 'ad_creative' | 'source_detail'>;

/** What stands for a person without a name. */
const SOMEBODY = 'there';

/** What each placeholder stands for. */
const PLACEHOLDERS = {
  name: ({ name }) => name?.trim() || SOMEBODY,
  sender: (_, sender) => sender,
  my_company: ({ my_company }) => my_company,
  their_company: ({ company_name }) => company_name,
  company: ({ company_name }) => company_name,
  headline: (_lead, _sender, creative) => creative?.headline,
  creative: ({ ad_creative }) => ad_creative,
  campaign: ({ source_detail }) => source_detail,
} as const satisfies Readonly<
  Record<
    string,
    (lead: TemplateLead, sender: string, creative: LeadCreative | null | undefined) => string | null | undefined
  >
>;

/** Puts a lead's values in the place of "{name}" and the like. What has no value stays as it stands there. */
export function fillTemplate(
  text: string | null | undefined,
  lead: TemplateLead,
  sender = '',
  creative?: LeadCreative | null,
): string {
  return (text ?? '').replace(/\{(\w+)\}/g, (placeholder, key: string) => {
    const read = Object.hasOwn(PLACEHOLDERS, key) ? PLACEHOLDERS[key as keyof typeof PLACEHOLDERS] : undefined;
    const value = read?.(lead, sender, creative);
    return value?.trim() ? value : placeholder;
  });
}

/**
 * What a filled text still has in braces: whoever gets it would read it as it stands. People also write "{first name}",
 * or "{{name}}" as elsewhere.
 */
export const openPlaceholders = (filled: string): readonly string[] => [...new Set(filled.match(/\{[^{}\n]+\}/g))];
