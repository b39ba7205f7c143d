import { CircleCheck, Download, Info } from 'lucide-react';
import { type ComponentProps, type ReactNode, useCallback, useState } from 'react';
import { WizardDialog } from '#components/imports/WizardDialog.tsx';
import { counted } from '#core/lib/counted.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import type { Work } from '#ui/forms/useSubmission.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import type { StayingLine } from '#ui/lists/LongTableBody.tsx';
import { scrollBoxOf } from '#ui/lists/scrollBoxOf.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { LoadState } from '#ui/loading/useRequest.ts';
import type { ImportNoun } from './importNoun.ts';

interface ImportFrameProps<Row extends StayingLine>
  extends
    Pick<ComponentProps<typeof WizardDialog>, 'isChanged' | 'isImporting' | 'onClose'>,
    Pick<ComponentProps<typeof DataTable<Row>>, 'columns' | 'lookOf'> {
  readonly noun: ImportNoun;
  readonly waiting: Pick<LoadState<unknown>, 'isLoading' | 'failure' | 'reload'>;
  /** Stands above all that is loaded, and stays in its place whatever that is. */
  readonly controls?: ReactNode;
  /** How far the loading is. */
  readonly progress?: ReactNode;
  /** Says what was found. */
  readonly note: ReactNode;
  /** None until they are loaded. */
  readonly rows: readonly Row[] | undefined;
  readonly empty?: string;
  /** How many rows are to be imported, and what the button calls one. */
  readonly count: number;
  readonly unit?: string;
  readonly onImport: Work;
}

/** The frame of the dialogs in which somebody looks over what comes from QuickBooks before it is imported. */
export function ImportDialog<Row extends StayingLine>({
  noun,
  waiting: { isLoading, failure, reload },
  controls,
  progress,
  note,
  rows,
  columns,
  lookOf,
  empty = 'Nothing new to import.',
  count,
  unit = noun,
  onImport,
  ...dialog
}: ImportFrameProps<Row>) {
  const [box, setBox] = useState<HTMLElement | null>(null);
  const findBox = useCallback((table: HTMLElement | null) => setBox((table && scrollBoxOf(table)) ?? null), []);
  const hasRows = rows !== undefined && rows.length > 0;
  return (
    <WizardDialog
      {...dialog}
      title={`Import ${noun}s from QuickBooks`}
      className={`w-225 ${controls ? 'md:h-180' : ''}`}
      hasFoot={hasRows}
      actions={
        // Enter in a field must not import everything, so this is no `save`.
        <FormAction className="btn-primary" work={onImport} disabled={count === 0}>
          <Download className="tlm-i tlm-i-14" />
          Import {counted(count, unit)}
        </FormAction>
      }
    >
      {controls}
      {isLoading && (
        <div role="status" className="tlm-empty">
          <Spinner size="lg" />
          <span className="mt-2">Fetching {noun}s from QuickBooks…</span>
          {progress}
        </div>
      )}
      {failure !== undefined && (
        <FailureNotice onRetry={reload}>
          Couldn't load QuickBooks {noun}s. {failure}
        </FailureNotice>
      )}
      {rows && note && (
        <p className="tlm-notice bg-fill text-12">
          <Info className="tlm-i text-ink-3!" />
          <span>{note}</span>
        </p>
      )}
      {rows && !hasRows && (
        <div className="tlm-empty">
          <CircleCheck className="tlm-i text-success-ink" />
          {empty}
        </div>
      )}
      {hasRows && (
        <div ref={findBox} className="max-md:-mx-4 max-md:[&_tr]:px-4!">
          <DataTable
            label={`QuickBooks ${noun}s to import`}
            className=""
            columns={columns}
            rows={rows}
            lookOf={lookOf}
            box={box}
          />
        </div>
      )}
    </WizardDialog>
  );
}
