import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { inThisPage } from '#core/api/createOnce.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { loadOnlyProjects } from '#core/services/projects.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { timeQuestion } from '../../../billing/timeQuestion.ts';
import { useInvoiceGuard } from '../../../billing/useInvoiceGuard.ts';
import { useInvoice, useSteadyInvoice } from '../../document/invoiceContext.ts';
import type { NewRow } from '../../document/useNewRows.ts';
import { showNewest } from '../changeInvoice.ts';
import { documentsOf, latestOf } from '../openInvoices.ts';
import { billRow, giveUpRow, rowPrice, type TriedRow, writeBilledRow } from './billRow.ts';
import { projectOfRow } from './projectOfRow.ts';
import { takeOff } from './takeOff.ts';

/** Milliseconds between two looks. */
const A_MOMENT = 50;

/**
 * What can be done with a row that is being written. Once it has a price, it becomes an item of a project, and a line as any
 * other when nobody writes in it any more. Without a project it stays in the document.
 */
export function useWrittenRow(row: NewRow, line: RefObject<HTMLTableRowElement | null>) {
  const open = useInvoice();
  const steady = useSteadyInvoice();
  const { getItem } = useAppContext();
  const { id: invoice, invoice_id: number } = open.content.invoice;
  const askForInvoice = useInvoiceGuard();
  const written = useRef(row); // also what is still to be drawn
  const isBilling = useRef(false);
  const isRemoved = useRef(false);
  const [tried] = useState((): TriedRow => ({ creation: inThisPage() }));

  const apply = (changed: Partial<NewRow>) => {
    written.current = { ...written.current, ...changed };
    if ('client_rate' in changed || 'time' in changed) open.noteEdit();
    return open.setNewRows((rows) => rows.map((other) => (other.id === row.id ? written.current : other)));
  };

  /** Resolves to nothing where there is no project for it. */
  const bill = async (priced: NewRow) => {
    const projects = getItem('projects');
    const isKnown = projects.length > 0 || getItem('projectsAge') !== undefined;
    const known = isKnown ? ({ success: true, projects } as const) : await loadOnlyProjects(); // the page may be new
    if (!known.success) return known;
    const project = projectOfRow(open.content, known.projects);
    if (!project) return undefined;
    const asked = await askForInvoice(number, (now, lines) => {
      const isThere = lines.some(({ id }) => id === tried.item); // an answer was lost
      return isThere ? undefined : timeQuestion(now, [], []);
    });
    return asked.refusal ?? billRow(open, priced, project, tried, asked.terms);
  };

  const becomeLine = async (item: number) => {
    const isOpen = () => Boolean(line.current?.querySelector('[data-edit-field]'));
    let newest;
    do {
      do await new Promise((resolve) => setTimeout(resolve, A_MOMENT));
      while (isOpen());
      if (isRemoved.current) return;
      newest = await writeBilledRow({ ...latestOf(open), zone: steady.zone }, item, written.current);
    } while (isOpen());
    flushSync(() => {
      for (const shown of documentsOf(invoice, open)) {
        shown.setNewRows((rows) => rows.filter(({ id }) => id !== row.id));
        if (newest) showNewest(shown, newest);
        else void shown.reload();
      }
    });
    document.activeElement?.closest(`[data-row="${item}"]`)?.scrollIntoView({ block: 'nearest' });
  };

  const resume = useEffectEvent(() => row.item !== undefined && void holdWindowFor(becomeLine(row.item)));
  useEffect(() => {
    resume(); // the page may have ended before it was one
    return () => void giveUpRow(invoice, tried);
  }, [invoice, tried]);

  return {
    change: async (changed: Partial<NewRow>): Promise<void> => void apply(changed),

    async changePrice(changed: Partial<Pick<NewRow, 'client_rate' | 'time'>>): Promise<Refusal | void> {
      const priced = { ...written.current, ...changed };
      const isBilled = isBilling.current || priced.item !== undefined;
      if (isBilled || rowPrice(priced) === 0) return void apply(changed);
      isBilling.current = true;
      const answer = await bill(priced);
      isBilling.current = false;
      if (!answer) return void apply(changed);
      if ('isOwnChoice' in answer) return undefined; // they think better of it: the row stays as it was
      if (!('item' in answer)) return answer;
      const { item } = answer;
      open.ownItems.add(item);
      const isWanted = apply({ ...changed, item }).some(({ id }) => id === row.id);
      if (isWanted) void holdWindowFor(becomeLine(item));
      else await takeOff(steady, { id: item }, true); // removed meanwhile
    },

    async remove(): Promise<void> {
      const { item } = written.current;
      isRemoved.current = true;
      open.setNewRows((rows) => rows.filter(({ id }) => id !== row.id));
      if (rowPrice(row) !== 0) open.noteEdit();
      if (item !== undefined) await takeOff(steady, { id: item }, true);
    },
  };
}
