/*
 * Leads a CSV file through upload, column mapping, review and totals, and holds what each step
 * hands to the next. A step's save function either returns a refusal, which keeps the step, or
 * stores its result and moves on. Rows are built from table and mapping only on Continue, so
 * someone who goes back and changes a column gets them built anew, with the earlier review as the
 * source of corrections.
 */
import { useMemo, useState } from 'react';
import { readTable, type Table } from '#core/lib/readTable.ts';
import { importProjects, type ImportedProjects } from '#core/services/projects.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { readFailure } from './FileBox.tsx';
import { describeImport } from './importOutcome.ts';
import { autoMatchColumns, type ColumnMapping, findDuplicateTargets } from './mapper/columnMapping.ts';
import { type AsanaUpload, FileStep } from './projects/FileStep.tsx';
import { clientsByName, type ProjectCells, readRows, summarize, toImportedProject } from './projects/importRows.ts';
import { MappingStep } from './projects/MappingStep.tsx';
import { PROJECT_COLUMN_NAMES } from './projects/projectCsv.ts';
import { ReviewStep } from './projects/ReviewStep.tsx';
import { TotalsStep } from './projects/TotalsStep.tsx';
import { mayDiscard } from './review/mayDiscard.ts';
import { beginReview, hasCorrections, type Review } from './review/reviewRows.ts';
import { StepsDialog } from './StepsDialog.tsx';
import { useImport } from './useImport.ts';

interface ImportProjectsModalProps extends AsanaUpload {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

const STEPS = ['Upload', 'Map columns', 'Review', 'Done'] as const;

/** Makes projects, with their clients and rates, of the rows of a CSV file. */
export default function ImportProjectsModal({ isOpen, ...props }: ImportProjectsModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <ImportWizard {...props} />
    </FadeOut>
  );
}

/**
 * The guess is kept beside the mapping that the person changes, because the mapping step is given
 * both.
 */
interface ReadFile extends Table {
  readonly autoMapping: ColumnMapping;
}

/**
 * `asana` is what remains of the props and goes untouched to the upload step.
 */
function ImportWizard({ onClose, ...asana }: Omit<ImportProjectsModalProps, 'isOpen'>) {
  const clients = useSelect('clients', clientsByName);
  const { run, isRunning, isOpen } = useImport('projects');
  const [step, setStep] = useState(0);
  const [file, setFile] = useState<File>();
  const [table, setTable] = useState<ReadFile>();
  const [mapping, setMapping] = useState<ColumnMapping>({});
  const [review, setReview] = useState<Review<ProjectCells>>();
  const [totals, setTotals] = useState<ImportedProjects['totals']>();
  const rows = review?.rows;
  // Counted over an empty list until there is a review, and again whenever a row or the known
  // clients change, since both decide what is matched, new or wrong.
  const summary = useMemo(() => summarize(rows ?? [], clients), [rows, clients]);

  async function choose(chosen: File) {
    // Another file makes the review void, so the person may keep the old file here. Table and
    // mapping can stay: the way on leads through readFile, which replaces both.
    if (!(await mayDiscard(review))) return;
    setFile(chosen);
    setReview(undefined);
  }

  async function readFile(): Promise<Refusal | void> {
    let read: Table;
    try {
      // There is a file, as canSave of the first step demands one.
      read = await readTable(file!);
    } catch (error) {
      return { errors: { file: `Parse error: ${readFailure(error)}` } };
    }
    // Columns go before rows: an empty file has neither, and is told that the header is missing.
    if (read.columns.length === 0) return { errors: { file: 'CSV has no header row.' } };
    if (read.rows.length === 0) return { errors: { file: 'No data rows found — the file had no rows to import.' } };
    const autoMapping = autoMatchColumns(read.columns, PROJECT_COLUMN_NAMES);
    setTable({ ...read, autoMapping });
    setMapping(autoMapping);
    setStep(1);
  }

  async function buildRows(): Promise<Refusal | void> {
    const { rows, skipped } = readRows(table!, mapping);
    if (rows.length === 0) return { errors: { mapping: skipped > 0 ? ONLY_EXAMPLES : NO_ROWS } };
    // The earlier review goes in as well; without it, a look back at the columns would cost every
    // correction. It is undefined the first time and after another file was chosen.
    setReview(beginReview(rows, review));
    setStep(2);
  }

  async function send(): Promise<Refusal | void> {
    // Clients are matched once more as they are known at the press of the button, not as they were
    // when the rows were built.
    const sent = rows!.map(({ data }) => toImportedProject(data, clients));
    const answer = await run(() => importProjects(sent), 'Import failed.');
    if (!answer.success) return answer;
    // The dialog may have been closed while the request ran; then nobody would see the totals.
    // isOpen is a function because a plain value would be as old as the render that started the
    // import.
    if (!isOpen()) return toastSuccess(describeImport(answer.totals));
    setTotals(answer.totals);
    setStep(3);
  }

  // The keys of the mapping are columns and the values fields, so 'client' is looked for among the
  // values. Two columns with the same field lock the step as well.
  const isMapped = Object.values(mapping).includes('client') && findDuplicateTargets(mapping).size === 0;
  // Indexed by step, so the order has to follow STEPS. The review locks its button also when every
  // row was removed. The last entry saves nothing and only renames the button that closes.
  const main = [
    { save: readFile, saveLabel: 'Next', busyLabel: 'Parsing…', canSave: file !== undefined, saveHint: '' },
    {
      save: buildRows,
      saveLabel: 'Continue',
      canSave: isMapped,
      saveHint: "Map a column to 'client' and resolve any duplicates first",
    },
    {
      save: send,
      saveLabel: 'Confirm import',
      busyLabel: 'Importing…',
      canSave: rows !== undefined && rows.length > 0 && summary.wrong.count === 0,
      saveHint: summary.wrong.count > 0 ? 'Fix the highlighted rows before confirming' : '',
    },
    { cancelLabel: 'Done' },
  ][step];

  // The assertions below hold because a step is entered only after its value was set, and Back
  // goes down by one. From step 3 on, corrections no longer count as changes: they have been
  // imported.
  return (
    <StepsDialog
      title="Import Projects"
      steps={STEPS}
      current={step}
      onStep={setStep}
      className={step === 2 ? 'w-[1200px]' : 'w-[760px]'}
      isChanged={step < 3 && hasCorrections(review)}
      isImporting={isRunning}
      onClose={onClose}
      {...main}
    >
      {step === 0 && <FileStep file={file} onChoose={(chosen) => void choose(chosen)} {...asana} />}
      {step === 1 && (
        <MappingStep
          columns={table!.columns}
          autoMapping={table!.autoMapping}
          mapping={mapping}
          onChange={(key, field) => setMapping({ ...mapping, [key]: field })}
        />
      )}
      {step === 2 && <ReviewStep review={review!} clients={clients} summary={summary} onChange={setReview} />}
      {step === 3 && <TotalsStep totals={totals!} />}
    </StepsDialog>
  );
}

const ONLY_EXAMPLES =
  'The only row here is the EXAMPLE row, which is skipped. Replace it with your own projects and upload again.';
/**
 * Said when rows fell away without being counted as skipped, as one whose client is blank.
 */
const NO_ROWS = 'No data rows to import after mapping — check that your columns are mapped correctly.';
