import { phoneIn, whatsappDigits } from '../lib/leads/whatsappDigits.ts';
import { percentEncode } from '../lib/percentEncode.ts';
import type { Lead, LeadChannel } from '../records/lead.ts';

type Reachable = Pick<Lead, 'phone' | 'email'>;

interface Message {
  readonly message?: string;
  readonly subject?: string;
  /** Of the company that writes, by which a number without a country is read. */
  readonly country?: string | null | undefined;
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

/** Without what would add to the link: programs take what follows a comma for another recipient. */
const addressIn = (email: string | null | undefined): string =>
  (email ?? '')
    .trim()
    .split(/[,;\p{Cc}]/u, 1)[0]!
    .trim();
