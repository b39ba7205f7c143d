import { zoneFromPhone } from '../lib/leads/zoneFromPhone.ts';
import { percentEncode } from '../lib/percentEncode.ts';
import type { Lead, LeadChannel } from '../records/lead.ts';

type Reachable = Pick<Lead, 'phone' | 'email'>;

interface Message {
  readonly message?: string;
  readonly subject?: string;
  /** Of the company that writes, by which a number without a country is read. */
  readonly country?: string | null | undefined;
}

/** Fewer digits are no number that WhatsApp knows. */
const SHORTEST_NUMBER = 8;

/** Countries that share the calling code 1, as people write them. */
const WITH_CODE_1 =
  /^(u\.?s\.?a?\.?|(the )?united states( of america)?|america|ca|canada|puerto rico|bahamas|barbados|bermuda|jamaica|dominican republic|trinidad( and|\s*&) tobago)$/i;

/** The digits of a number as WhatsApp reads them; empty for too few. */
export function whatsappDigits(phone: string | null | undefined, country?: string | null): string {
  const typed = phoneIn(phone);
  const digits = typed.replace(/\D/g, '');
  if (digits.length < SHORTEST_NUMBER) return '';
  const lacksCode = digits.length === 10 && zoneFromPhone(typed) !== undefined;
  return lacksCode && (!country?.trim() || WITH_CODE_1.test(country.trim())) ? `1${digits}` : digits;
}

/** What reaches a lead on a channel, with a message where that carries one; empty without its number or address. */
export function channelLink(
  channel: LeadChannel,
  { phone, email }: Reachable,
  { message = '', subject = '', country }: Message = {},
): string {
  const number = phoneIn(phone);
  switch (channel) {
    case 'call':
      return number && `tel:${number}`;
    case 'sms':
      return number && `sms:${number}?&body=${percentEncode(message)}`; // iPhones and Androids each read it so
    case 'whatsapp': {
      const digits = whatsappDigits(phone, country);
      return digits && `https://wa.me/${digits}?text=${percentEncode(message)}`;
    }
    case 'email': {
      const fields = { subject, body: message };
      const written = Object.entries(fields).flatMap(([name, text]) => (text ? `${name}=${percentEncode(text)}` : []));
      const address = percentEncode(addressIn(email)).replaceAll('%40', '@');
      return address && `mailto:${address}${written.length > 0 ? `?${written.join('&')}` : ''}`;
    }
    default:
      return '';
  }
}

/**
 * Anybody can send a lead. Behind these marks its number would add something to the link, such as a second number; with
 * a star it is a command, such as to forward all calls.
 */
const phoneIn = (phone: string | null | undefined): string => (phone ?? '').split(/[?&#%*,;\p{Cc}]/u, 1)[0]!.trim();

/** Alike: programs take what follows a comma for another recipient. */
const addressIn = (email: string | null | undefined): string =>
  (email ?? '')
    .trim()
    .split(/[,;\p{Cc}]/u, 1)[0]!
    .trim();
