import { foldText } from '#core/lib/foldText.ts';
import type { Call, Routes } from '../../../call.ts';
import { pageOf } from '../../../rows.ts';
import type { MessageRow } from '../chatRecords.ts';
import { plainText } from '../plainText.ts';
import { invoiceChats, type Listed, projectChats, taskChats } from './listedChats.ts';

const PAGE_SIZE = 20;
/** Letters that are shown before and behind what was found. */
const AROUND = 60;

type Named = Readonly<Partial<Record<'title' | 'name' | 'project_name' | 'client_name' | 'invoice_id', string | null>>>;

/** Finds chats by their names, and by what was said there. */
export const searchChats: Routes = {
  'GET new-chats/search': {
    for: 'signed-in',
    answer(call) {
      const tasks = search(taskChats(call), call);
      const projects = search(projectChats(call), call);
      const invoices = search(invoiceChats(call), call);
      return {
        results: {
          tasks: tasks.rows,
          projects: projects.rows,
          invoices: invoices.rows,
          tasks_total: tasks.total,
          projects_total: projects.total,
          invoices_total: invoices.total,
        },
      };
    },
  },
};

function search<Entry extends object>(chats: readonly Listed<Entry>[], { sent }: Call) {
  const sought = foldText(String(sent.query ?? '').trim());
  const found = chats
    .map(({ entry, messages }) => ({ entry, last: messages.at(-1)?.timestamp ?? 0, ...match(entry, messages, sought) }))
    .filter(({ isFound }) => isFound)
    .sort((a, b) => b.last - a.last)
    .map(({ entry, matched_message }) => ({ ...entry, matched_message }));
  return { rows: pageOf(found, sent.page_number, Number(sent.per_page) || PAGE_SIZE).rows, total: found.length };
}

function match(
  { title, name, project_name, client_name, invoice_id }: Named,
  messages: readonly MessageRow[],
  sought: string,
) {
  const names = [title, name, project_name, client_name, invoice_id];
  if (!sought || names.some((one) => one && foldText(one).includes(sought))) {
    return { isFound: sought !== '', matched_message: null };
  }
  const said = messages.findLast((row) => foldText(plainText(row)).includes(sought));
  return { isFound: said !== undefined, matched_message: said ? excerpt(plainText(said), sought) : null };
}

function excerpt(text: string, sought: string): string {
  const at = foldText(text).indexOf(sought);
  const [start, end] = [Math.max(0, at - AROUND), at + sought.length + AROUND];
  return `${start > 0 ? '…' : ''}${text.slice(start, end)}${end < text.length ? '…' : ''}`;
}
