/*
 * Lists the expenses QuickBooks has for a range of days and an entity, and imports the rows left
 * in. Rows come from loadExpenses through useWaiting, lose those the server has taken, then go
 * through useSkippedRows, whose included rows are handed to importRows when the person imports.
 * The range is state here, while the entity belongs to the parent. Changing either one drops the
 * skip choices and loads the list anew.
 */
import { useMemo, useState } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { QuickBooksExpense } from '#core/records/accounting.ts';
import {
  commitQuickBooksBillPayments,
  commitQuickBooksExpenses,
  type Counts,
} from '#core/services/quickBooksImport.ts';
import { useIsOpen } from '#ui/overlay/useIsOpen.ts';
import { FindMissingTransactionModal } from '../../missing/FindMissingTransactionModal.tsx';
import { Found } from '../Found.tsx';
import { ImportDialog } from '../ImportDialog.tsx';
import type { ImportDialogProps } from '../importDialogProps.ts';
import { skipColumn } from '../skipping/skipColumn.tsx';
import { useSkippedRows } from '../skipping/useSkippedRows.ts';
import { useReviewedImport } from '../useReviewedImport.ts';
import { useWaiting } from '../useWaiting.ts';
import { type DateRange, describeRange, openingRange } from './dateRanges.ts';
import { EXPENSE_COLUMNS } from './expenseColumns.tsx';
import { ExpenseControls } from './ExpenseControls.tsx';
import { type ExpenseEntity, loadExpenses } from './loadExpenses.ts';

interface ExpenseImportProps extends Omit<ImportDialogProps, 'isOpen'> {
  readonly entity: ExpenseEntity;
  readonly onEntity: (entity: ExpenseEntity) => void;
}

/**
 * Has the same keys as PREVIEWS in loadExpenses.ts, so one entity picks both where rows are read
 * and where they are sent.
 */
const COMMITS = { Purchase: commitQuickBooksExpenses, BillPayment: commitQuickBooksBillPayments };
const idOf = ({ qb_id }: QuickBooksExpense) => qb_id;
const isDeleted = ({ deleted_here }: QuickBooksExpense) => deleted_here === true;
/**
 * Without a vendor the button of a row is read as "Skip expense, 2026-03-02".
 */
const nameOf = ({ vendor, date }: QuickBooksExpense) => `${vendor || 'expense'}, ${date}`;

/** Imports what the company has spent between two days. */
export function ExpenseImport({ entity, onEntity, onClose, onImported }: ExpenseImportProps) {
  const isOpen = useIsOpen();
  const [range, setRange] = useState(openingRange);
  const [loaded, setLoaded] = useState(0);
  // Holds the row objects themselves, not their ids, so a row that is loaded again as a new object
  // is listed again.
  const [taken, setTaken] = useState<ReadonlySet<QuickBooksExpense>>(new Set());
  const [isFinding, setIsFinding] = useState(false);
  const { waiting, lookAgain } = useWaiting((signal) => {
    setLoaded(0);
    // Asked after each page, so closing the dialog or starting another load keeps loadExpenses
    // from requesting further pages.
    const isOver = () => signal.aborted || !isOpen();
    return loadExpenses({ ...range, entity, isOver, onProgress: (count) => isOver() || setLoaded(count) });
  });
  const all = waiting.data?.rows;
  // With 250 rows and a first batch of 100 taken, 150 stay listed after a later batch fails.
  const left = useMemo(() => all?.filter((expense) => !taken.has(expense)), [all, taken]);
  // No expense is ever blocked, hence the undefined; those deleted here start skipped but can be
  // included.
  const { included, toggle, forgetChoices, list } = useSkippedRows(left, idOf, undefined, isDeleted);
  const { isImporting, importRows } = useReviewedImport({
    noun: 'expense',
    send: COMMITS[entity],
    batchSize: 100,
    // Builds on the latest set, because batches of one import follow each other while this closure
    // stays the same.
    onTaken: (batch) => setTaken((now) => new Set([...now, ...batch])),
    describe: ({ created }) => `Imported ${counted(created, 'expense')} from QuickBooks.`,
    lookAgain,
    onClose,
    onImported,
  });
  const columns = useMemo(() => [...EXPENSE_COLUMNS, skipColumn({ width: 96, nameOf, onToggle: toggle })], [toggle]);

  function listAnew() {
    forgetChoices();
    lookAgain();
  }
  function changeRange(next: DateRange) {
    // Compares the days, since DATE_RANGES makes a new object at each call; choosing "All" twice
    // loads once and keeps the choices.
    if (next.from === range.from && next.until === range.until) return;
    setRange(next);
    listAnew();
  }
  function changeEntity(next: ExpenseEntity) {
    if (next === entity) return;
    onEntity(next);
    listAnew();
  }

  return (
    <>
      <ImportDialog
        noun="expense"
        empty={`Nothing new to import${describeRange(range)}.`}
        controls={
          <ExpenseControls
            range={range}
            onRange={changeRange}
            entity={entity}
            onEntity={changeEntity}
            onFind={() => setIsFinding(true)}
          />
        }
        waiting={waiting}
        progress={loaded > 0 && <span>Loaded {loaded} so far… (narrow the date range if this takes too long)</span>}
        note={waiting.data?.stats && <Summary {...waiting.data.stats} />}
        columns={columns}
        {...list}
        isImporting={isImporting}
        onImport={() => importRows(included)}
        onClose={onClose}
      />
      <FindMissingTransactionModal isOpen={isFinding} onClose={() => setIsFinding(false)} />
    </>
  );
}

const Summary = ({ fetched, already_imported }: Counts<'fetched' | 'already_imported'>) => (
  <>
    Fetched {counted(fetched ?? 0, 'QuickBooks expense')} (Purchase entities).
    <Found count={already_imported}>already imported (skipped).</Found> Project / client / task attribution isn't set
    during import — assign each expense to a project after.
  </>
);
