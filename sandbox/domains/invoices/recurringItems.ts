/*
 * Lists, stores, changes, deletes and bills recurring items, by routes that are meant for owners.
 * An item belongs to a company only through its project, so lookups start from the projects that
 * the company owns. Deleting sets a flag and keeps the row, which lets a later store with the same
 * id bring it back. A charge is an invoice item that carries the recurring item's id and a month.
 */
import type { RecurringItem } from '#core/records/invoice.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { dollars, isYes, line, readFields } from '../../sentFields.ts';
import { todayOf } from '../../zones.ts';
import { billingOfExpense } from '../money/billingOfExpense.ts';
import { companyExpense, mayPayBack } from '../money/expenseRecord.ts';
import type { RecurringRow } from '../money/expenseRecords.ts';
import { findProject } from '../projects/projects.ts';
import { chargedMonths } from './chargedMonths.ts';
import { newItem } from './newItem.ts';

/** Amounts that are billed again and again. */
export const recurringItems: Routes = {
  'GET recurring_items': {
    for: 'owners',
    answer: (call) => ({ recurring_items: companyRecurring(call).map((row) => recurringRecord(row, call)) }),
  },

  // With the id of a deleted one, that comes back.
  'POST store_recurring_items': {
    for: 'owners',
    needs: ['project_id'],
    answer(call) {
      const { records, sent } = call;
      // Searches deleted and ended items too. An id that is not found here is no failure: the item
      // is then stored as a new one under a fresh id.
      const former = sent.id ? everyRecurring(call).find((row) => row.id === Number(sent.id)) : undefined;
      const terms = termsOf(call);
      const paidBack = sent.amortizes_expense_id ? companyExpense(sent.amortizes_expense_id, call) : undefined;
      // Checked before anything is written, so a refusal leaves the records as they were.
      if (paidBack && !mayPayBack(paidBack, terms.project_id)) {
        throw invalid({ amortizes_expense_id: ['This expense belongs to another project.'] });
      }
      const fields = {
        ...terms,
        amortizes_expense_id: paidBack?.id ?? null,
        linked_expense_id: sent.linked_expense_id ? companyExpense(sent.linked_expense_id, call).id : null,
        is_active: isYes(sent.is_active ?? true),
      };
      if (former) {
        // The row keeps its id and its first_month, since neither is among the fields. Charges
        // made before the deletion therefore still count as its own.
        const again = change(records.recurringItems, former, { ...fields, is_deleted: false });
        return { recurring_items: recurringRecord(again, call) };
      }
      // The first month is cut from today's date: 2026-10-05 gives 2026-10.
      const row = { id: nextRecurringId(records), ...fields, first_month: todayOf(call).slice(0, 7) };
      records.recurringItems.push(row);
      return { recurring_items: recurringRecord(row, call) };
    },
  },

  'PUT update_recurring_items/<id>': {
    for: 'owners',
    needs: ['project_id'],
    answer(call) {
      const { records } = call;
      const row = ownRecurring(call.path.id, call);
      const terms = termsOf(call);
      const paidBack = records.expenses.find(({ id }) => id === row.amortizes_expense_id);
      // Moving an item to a project that may not pay the expense back drops that tie, where
      // storing a new item would be refused.
      const isLost = paidBack && !mayPayBack(paidBack, terms.project_id);
      const fields = { ...terms, ...(isLost && { amortizes_expense_id: null }) };
      return { recurring_items: recurringRecord(change(records.recurringItems, row, fields), call) };
    },
  },

  'PUT delete_recurring_items/<id>': {
    for: 'owners',
    answer(call) {
      change(call.records.recurringItems, ownRecurring(call.path.id, call), { is_deleted: true });
      return {};
    },
  },

  // Bills each of them once more: all, or none.
  'POST recurring_items/add_timers': {
    for: 'owners',
    answer(call) {
      const { records, sent } = call;
      // Takes a single id or a list, and drops empty and repeated ones, so that no item is billed
      // twice by one request: '7', 7 and '' leave just 7.
      const ids = [...new Set([sent.recurring_item_ids ?? []].flat().filter(Boolean).map(Number))];
      if (ids.length === 0) throw invalid({ recurring_item_ids: ['Tick the items to bill.'] });
      const date = todayOf(call);
      // New charges go into a copy of the list. If a later id is refused, the stored list has not
      // been touched. The amounts are worked out from this copy as well, so they are handed the
      // charges that this loop has already added.
      const after = { ...records, invoiceItems: [...records.invoiceItems] };
      for (const id of ids) {
        const row = ownRecurring(id, call);
        const { project_id, description, amortizes_expense_id: expense_id } = row;
        const terms = { project_id, description, amount: amountToBill(row, after), date, expense_id };
        newItem({ ...terms, recurring_item_id: id, month: date.slice(0, 7) }, after);
      }
      // Reached only when every id went through; this one assignment makes all the charges count.
      records.invoiceItems = after.invoiceItems;
      return {};
    },
  },
};

/**
 * Takes the fields that are for the records only out of the answer, and adds the months that were
 * charged so far.
 */
function recurringRecord(row: RecurringRow, { records }: Call): RecurringItem {
  const { is_deleted: _deleted, deleted_expense_id: _expense, own_project_id: _project, ...item } = row;
  return { ...item, charged_months: chargedMonths(row.id, records) };
}

/** Of an expense that it pays back, no more than what is left. */
function amountToBill({ cost, description, amortizes_expense_id }: RecurringRow, records: Records): number {
  // Without such an expense the full cost is billed. Otherwise a cost of 400 with 200 left gives
  // 200, and with nothing left the request is refused.
  const expense = records.expenses.find(({ id }) => id === amortizes_expense_id);
  if (!expense) return cost;
  const left = billingOfExpense(expense, records).unclaimed;
  if (left === 0) throw new Refusal(409, `The expense of “${description}” has been billed in full.`);
  return Math.min(cost, left);
}

/** Never that of a deleted one, whose months may stand on invoices. */
function nextRecurringId({ recurringItems: rows, invoiceItems }: Records): number {
  // Ids that charges still name count as taken too; a charge without a recurring item adds a
  // harmless 0.
  return nextId([...rows, ...invoiceItems.map((row) => ({ id: row.recurring_item_id ?? 0 }))]);
}

/**
 * A cost that was not sent reads as 0 and is refused like a 0 that was. A missing description
 * becomes an empty one.
 */
function termsOf(call: Call): Pick<RecurringRow, 'project_id' | 'description' | 'cost'> {
  const { cost = 0, description } = readFields({ cost: dollars, description: line }, call.sent);
  if (cost === 0) throw invalid({ cost: ['Enter an amount above 0.'] });
  return { project_id: findProject(call.sent.project_id, call).id, description: description ?? '', cost };
}

/** Those that go on: they end with their project. */
export function companyRecurring(reader: Pick<Call, 'records' | 'me'>): RecurringRow[] {
  const gone = new Set(reader.records.projects.flatMap(({ id, deleted_at }) => (deleted_at ? [id] : [])));
  return everyRecurring(reader).filter((row) => !row.is_deleted && !gone.has(row.project_id));
}

/** Also those that were deleted or have ended. */
export function everyRecurring({ records, me }: Pick<Call, 'records' | 'me'>): RecurringRow[] {
  const own = new Set(records.projects.filter((row) => row.owner_company_id === me.company_id).map(({ id }) => id));
  return records.recurringItems.filter((row) => own.has(row.project_id));
}

/**
 * Looks only among the items that go on, so a deleted one, one of a deleted project or one of
 * another company cannot be changed or billed by its id.
 */
function ownRecurring(id: unknown, call: Call): RecurringRow {
  return found(
    companyRecurring(call).find((row) => row.id === Number(id)),
    'Recurring item',
  );
}
