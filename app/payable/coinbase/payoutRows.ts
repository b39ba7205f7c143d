import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { PayoutWorker } from '#core/records/coinbase.ts';

export type Addresses = PayoutWorker['payout_addresses'];

/** One address of a worker, as it stands in the fields. */
export interface PayoutRow {
  readonly id: string;
  /** Its label on the server; none until it is saved. */
  readonly was?: string;
  readonly label: string;
  readonly address: string;
}

/** What was made of a worker's addresses, and what they were before. */
export interface EditedAddresses {
  readonly from: Addresses;
  readonly rows: readonly PayoutRow[];
}

/** What people have to know of a row, by its id. */
export type RowNotes = Readonly<Record<PayoutRow['id'], string>>;

export const rowsOf = (addresses: Addresses): readonly PayoutRow[] =>
  Object.entries(addresses).map(([label, address]) => ({ id: label, was: label, label, address }));

const trimmed = ({ label, address }: PayoutRow) => ({ label: label.trim(), address: address.trim() });

const written = (rows: readonly PayoutRow[]) => rows.map(trimmed).filter(({ label, address }) => label || address);

/** Rows in which nothing is written are left out. */
export const addressesIn = (rows: readonly PayoutRow[]): Addresses =>
  Object.fromEntries(written(rows).map(({ label, address }) => [label, address]));

/** Whether something would be lost without a save: an empty row that was added is nothing yet. */
export const isChanged = ({ from, rows }: EditedAddresses): boolean =>
  written(rows).length !== Object.keys(from).length || !isEqualObject(addressesIn(rows), from);

/** What keeps rows from being saved: half an address, or a label that another one has. */
export function findRowErrors(rows: readonly PayoutRow[]): RowNotes {
  const labels = rows.map((row) => trimmed(row).label);
  const errors = rows.map((row) => {
    const { label, address } = trimmed(row);
    if (!label && !address) return undefined;
    if (!label) return 'Give this address a label, such as Base.';
    if (!address) return 'Enter the address, or remove this row.';
    const isTwice = labels.indexOf(label) !== labels.lastIndexOf(label);
    return isTwice ? `Two addresses have the label “${label}”.` : undefined;
  });
  return Object.fromEntries(rows.flatMap(({ id }, at) => (errors[at] ? [[id, errors[at]]] : [])));
}

/**
 * Lays what was changed here over what the server says by now. The notes name the rows that somebody else has changed as
 * well: there the person's own words stay, and stand on the new ones from then on.
 */
export function layOver(
  { from, rows }: EditedAddresses,
  now: Addresses,
): { readonly edited: EditedAddresses; readonly notes: RowNotes } {
  const notes: Record<string, string> = {};
  const settled = new Set<string>();
  const laid = rows.flatMap((row): PayoutRow[] => {
    const { label, address } = trimmed(row);
    // There already, from a try without an answer or by somebody else.
    if (label && now[label] === address && !settled.has(label)) {
      settled.add(label);
      return [{ ...row, was: label }];
    }
    const { was, ...typed } = row;
    if (was === undefined) return [row];
    const theirs = now[was];
    const isTouched = label !== was || address !== from[was];
    if (theirs !== undefined) settled.add(was);
    if (theirs === from[was]) return [row];
    if (!isTouched) return theirs === undefined ? [] : [{ ...row, address: theirs }];
    notes[row.id] =
      theirs === undefined
        ? 'Somebody else has removed this address. Save again to keep it.'
        : `Somebody else has changed this to ${theirs}. Save again to keep yours.`;
    return [theirs === undefined ? typed : row];
  });
  for (const [label, address] of Object.entries(now)) {
    if (settled.has(label) || from[label] === address) continue; // removed here
    const row = { id: makeUuid(), was: label, label, address };
    laid.push(row);
    if (label in from) notes[row.id] = 'Somebody else has changed this address since you removed it.';
  }
  return { edited: { from: now, rows: laid }, notes };
}
