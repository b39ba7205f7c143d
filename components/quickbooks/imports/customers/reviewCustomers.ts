import type { QuickBooksCustomer } from '#core/records/accounting.ts';
import type { ImportedCustomer } from '#core/services/quickBooksImport.ts';

/** What becomes of a customer: a new client, one that exists already, or nothing. */
export type CustomerFate = 'create' | 'link' | 'skip';

const TYPED_FIELDS = ['name', 'email', 'phone'] as const;
type Typed = Readonly<Partial<Record<(typeof TYPED_FIELDS)[number], string>>>;

/** What somebody has decided about a customer, and typed over what QuickBooks says. */
export interface Decision extends Typed {
  readonly fate?: CustomerFate;
}

/** A customer as it is to be imported. */
export interface ReviewedCustomer extends Required<Typed> {
  readonly id: QuickBooksCustomer['qb_id'];
  readonly fate: CustomerFate;
  readonly sent: QuickBooksCustomer;
  readonly isChanged: boolean;
  readonly nameError: string | undefined;
  /** A fault can be led to, wherever it is. */
  readonly stays: boolean;
}

export function reviewCustomer(sent: QuickBooksCustomer, { fate: chosen, ...typed }: Decision = {}): ReviewedCustomer {
  const usual = canLink(sent) ? 'link' : 'create';
  const fate = chosen === 'link' && !canLink(sent) ? usual : (chosen ?? usual);
  const fields = { name: sent.name, email: sent.email ?? '', phone: sent.phone ?? '' };
  const isNameless = fate === 'create' && (typed.name ?? fields.name).trim() === '';
  return {
    ...fields,
    ...typed,
    id: sent.qb_id,
    fate,
    sent,
    isChanged: fate !== usual || TYPED_FIELDS.some((name) => typed[name] !== undefined && typed[name] !== fields[name]),
    nameError: isNameless ? 'A new client needs a name.' : undefined,
    stays: isNameless,
  };
}

export const canLink = ({ name_collision, collision_existing_id }: QuickBooksCustomer): boolean =>
  name_collision && Boolean(collision_existing_id);

/** What the server is sent: all that QuickBooks says of a new client, with what was typed over it. */
export function importedCustomers(rows: readonly ReviewedCustomer[]): readonly ImportedCustomer[] {
  return rows.flatMap(({ fate, sent, name, email, phone }): ImportedCustomer[] => {
    const { name_collision: _, collision_existing_id, ...customer } = sent;
    if (fate === 'skip') return [];
    if (fate === 'link') return [{ qb_id: sent.qb_id, link_to: collision_existing_id! }];
    return [{ ...customer, name: name.trim(), email: email.trim() || null, phone: phone.trim() || null }];
  });
}
