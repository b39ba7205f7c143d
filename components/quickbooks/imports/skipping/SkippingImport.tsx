import { type ReactNode, useMemo } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Column } from '#ui/lists/column.ts';
import { ImportDialog } from '../ImportDialog.tsx';
import type { ImportDialogProps } from '../importDialogProps.ts';
import type { ImportNoun } from '../importNoun.ts';
import type { Send } from '../sendBatches.ts';
import { useReviewedImport } from '../useReviewedImport.ts';
import { useWaiting } from '../useWaiting.ts';
import { skipColumn } from './skipColumn.tsx';
import { type SkippableRow, useSkippedRows } from './useSkippedRows.ts';

/** All in which the import of one kind of records differs from that of another. */
export interface SkippingKind<Sent, Stats extends object> {
  readonly noun: ImportNoun;
  readonly preview: () => Promise<ServiceResult<{ rows: readonly Sent[]; stats?: Stats }>>;
  readonly commit: Send<Sent>;
  readonly idOf: (sent: Sent) => string;
  /** Whether what it hangs on has to be imported first. */
  readonly isBlocked: (sent: Sent) => boolean;
  readonly blockedText: string;
  /** Whether it is left out unless somebody includes it; its cells say why. */
  readonly startsSkipped?: (sent: Sent) => boolean;
  readonly nameOf: (sent: Sent) => string;
  readonly summary: (stats: Stats) => ReactNode;
  readonly columns: readonly Column<SkippableRow<Sent>>[];
}

interface SkippingImportProps<Sent, Stats extends object> extends Omit<ImportDialogProps, 'isOpen'> {
  readonly kind: SkippingKind<Sent, Stats>;
}

/** Imports records that can't be changed here, only left out. */
export function SkippingImport<Sent, Stats extends object>({
  kind,
  onClose,
  onImported,
}: SkippingImportProps<Sent, Stats>) {
  const { noun, idOf, isBlocked, startsSkipped, nameOf, blockedText } = kind;
  const { waiting, lookAgain } = useWaiting(kind.preview);
  const { included, toggle, list } = useSkippedRows(waiting.data?.rows, idOf, isBlocked, startsSkipped);
  const { isImporting, importRows } = useReviewedImport({
    noun,
    send: kind.commit,
    describe: ({ created }) => `Imported ${counted(created, noun)} from QuickBooks.`,
    lookAgain,
    onClose,
    onImported,
  });
  const stats = waiting.data?.stats as Stats | undefined; // the compiler can't tell for all kinds at once
  const columns = useMemo(
    () => [...kind.columns, skipColumn({ width: 148, nameOf, onToggle: toggle, blockedText })],
    [kind, nameOf, blockedText, toggle],
  );
  return (
    <ImportDialog
      noun={noun}
      waiting={waiting}
      note={stats && kind.summary(stats)}
      columns={columns}
      {...list}
      isImporting={isImporting}
      onImport={() => importRows(included)}
      onClose={onClose}
    />
  );
}
