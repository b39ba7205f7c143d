import { counted } from '#core/lib/counted.ts';
import { listed } from '#core/lib/listed.ts';
import type { SyncPhase } from '#core/records/accounting.ts';

export type SyncPhases = Readonly<Record<string, SyncPhase | undefined>>;

/** What a sync brought, in one sentence, and whether that was all of it. */
export function tellSync(phases: SyncPhases): { readonly text: string; readonly isComplete: boolean } {
  const { customers, invoices, payments, expenses } = phases;
  const made = [customers, invoices, payments, expenses].reduce((sum, phase) => sum + (phase?.created ?? 0), 0);
  const count = made + (customers?.linked ?? 0);
  const records = `${counted(count, 'new record')} from QuickBooks.`;
  const leftOut = invoices?.skipped_same_number ?? 0;
  const rest = leftOut > 0 ? ` Left out: ${counted(leftOut, 'invoice')} whose number is taken here.` : '';
  const failed = Object.keys(phases).filter((name) => phases[name]?.error);
  if (failed.length > 0) {
    const text = `Sync incomplete: ${listed(failed)} failed.`;
    return { text: `${text}${count > 0 ? ` ${records}` : ''}${rest}`, isComplete: false };
  }
  return { text: `Sync complete — ${count > 0 ? records : 'nothing new since last sync.'}${rest}`, isComplete: true };
}
