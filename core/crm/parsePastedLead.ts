/** The fields of a lead that a notification can name. */
export type PastedField =
  | 'name'
  | 'company_name'
  | 'email'
  | 'phone'
  | 'ad_set'
  | 'ad_creative'
  | 'website'
  | 'city'
  | 'source_detail'
  | 'notes';

export type PastedLead = Partial<Record<PastedField, string>>;

/** What notifications call each field. */
const HEADER_SYNONYMS = {
  name: ['name', 'full name', 'fullname', 'first name', 'contact', 'contact name', 'lead name', 'from'],
  company_name: ['company', 'company name', 'business', 'business name', 'organisation', 'organization', 'account'],
  email: ['email', 'e mail', 'email address', 'work email'],
  phone: ['phone', 'phone number', 'telephone', 'mobile', 'cell', 'contact number', 'number'],
  ad_set: ['ad set', 'adset', 'ad set name', 'audience'],
  ad_creative: ['creative', 'ad', 'ad name', 'ad creative', 'creative name'],
  website: ['website', 'url', 'web', 'site', 'web address', 'company website', 'domain'],
  city: ['city', 'town', 'location'],
  source_detail: ['campaign', 'campaign name', 'form', 'form name', 'source'],
} as const satisfies Partial<Record<PastedField, readonly string[]>>;

const FIELDS = new Map(
  Object.entries(HEADER_SYNONYMS).flatMap(([field, labels]) =>
    labels.map((label): [string, PastedField] => [label, field as PastedField]),
  ),
);

/** "Company: Lee & Sons"; a web address is no such line. */
const LABELLED = /^([^:\t]{1,40})(?::(?!\/\/)|\t)\s*(\S.*)$/;
const LABEL_ALONE = /^[^:\t]{1,60}[:\t]$/;

/** Both begin where a word does: tried at each letter of a long one, they would take minutes. */
const WEB_ADDRESS =
  /https?:\/\/\S+|(?<![\da-z-])[\da-z-]+\.(?:co\.uk|com|co|net|org|io|dev|design|studio|agency)(?![\da-z_-])/i;
const MAIL_ADDRESS = /(?<![\w.%+-])[\w.%+-]+@[\d.a-z-]+\.[a-z]{2,}/i;
const PHONE = /[(+]?\d[\d\s().-]{6,}\d/g;
/** Fewer digits are a short date, or the like. */
const SHORTEST_NUMBER = 7;
/** A day as "2026-11-12", "12.11.2026" or "11-12-2026", which looks like a number to call. */
const DATE = /(?<!\d)(?:\d{4}([.-])[01]?\d\1[0-3]?\d|[0-3]?\d([.-])[0-3]?\d\2\d{4})(?!\d)/g;

/**
 * Reads a lead out of a pasted notification, such as that of an ad or of a contact form. For one whose name is known, no
 * line of the message is taken for it.
 */
export function parsePastedLead(text: string, isNamed = false): PastedLead {
  const lead: PastedLead = {};
  const rest: string[] = [];
  const lines = text.split(/\r\n|\r|\n/).map((line) => line.trim());
  for (const line of lines.filter(Boolean)) {
    const [, label, value] = LABELLED.exec(line) ?? [];
    if (value) {
      const field = FIELDS.get(normalized(label!));
      if (field && !lead[field]) lead[field] = value.trim();
      else rest.push(line);
    } else if (!LABEL_ALONE.test(line) && !isAllRead(line, lead)) rest.push(line);
  }
  if (!lead.name && !isNamed) {
    const at = rest.findIndex(isName);
    if (at >= 0) lead.name = rest.splice(at, 1)[0]!;
  }
  if (rest.length > 0) lead.notes = rest.join('\n');
  return lead;
}

const normalized = (label: string) =>
  label
    .toLowerCase()
    .replace(/[^a-z]+/g, ' ')
    .trim();

/** Takes what is not known yet out of a line without a label. Says whether nothing else stood there. */
function isAllRead(line: string, lead: PastedLead): boolean {
  const mail = MAIL_ADDRESS.exec(line)?.[0];
  const number = line
    .replaceAll(DATE, '|')
    .match(PHONE)
    ?.find((match) => match.replace(/\D/g, '').length >= SHORTEST_NUMBER);
  const found: PastedLead = {
    ...(!mail && { website: WEB_ADDRESS.exec(line)?.[0] }),
    email: mail,
    ...(!mail && number && { phone: number }),
  } as PastedLead;
  for (const field of ['website', 'email', 'phone'] as const) {
    const value = found[field];
    if (!value || lead[field]) continue;
    lead[field] = value;
    if (value === line) return true;
  }
  return false;
}

const isName = (line: string) => line.length <= 60 && !/[\d@]/.test(line) && /\S\s+\S/.test(line);
