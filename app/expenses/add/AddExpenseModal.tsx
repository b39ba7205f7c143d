import { Check } from 'lucide-react';
import { useRef, useState } from 'react';
import { NumberInput } from '#components/presentation/NumberInput.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { explained } from '#core/api/explained.ts';
import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { sameId } from '#core/lib/sameId.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Expense } from '#core/records/expense.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useReloadIfStale } from '../changes/useReloadIfStale.ts';
import { createExpenseOnce } from './createExpenseOnce.ts';

interface AddExpenseModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** The answer may lack the expense. */
  readonly onCreated: (expense: Expense | undefined) => void;
}

/** Records an expense by hand. */
export function AddExpenseModal({ isOpen, ...props }: AddExpenseModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <AddExpenseDialog {...props} />
    </FadeOut>
  );
}

interface Form {
  readonly expense: string;
  readonly notes: string;
  /** "YYYY-MM-DD". */
  readonly report_at: string;
  /** Empty for none. */
  readonly project_id: string;
  readonly client_id: string;
  readonly is_paid: boolean;
}

const PARTS: readonly FormPart<Form>[] = [
  { label: 'Amount', fields: ['expense'] },
  { label: 'Notes', fields: ['notes'] },
  { label: 'Date', fields: ['report_at'] },
  { label: 'Project', fields: ['project_id', 'client_id'], words: () => '' },
  { label: 'Already paid', fields: ['is_paid'], words: () => '' },
];

function findAmountError(typed: string): string | undefined {
  const amount = readAmount(typed) ?? 0;
  return amount <= 0 ? 'Amount must be a positive number.' : findMoneyError(typed);
}

function AddExpenseDialog({ onClose, onCreated }: Omit<AddExpenseModalProps, 'isOpen'>) {
  const { projects, clients } = useAppContext().state;
  const [opened] = useState<Form>(() => ({
    expense: '',
    notes: '',
    report_at: dayIn(0),
    project_id: '',
    client_id: '',
    is_paid: true,
  }));
  const [form, change, draft] = useFormDraft('Add expense', opened, {
    parts: useMaskedParts(PARTS, { expense: 'workerRate' }),
    isNew: true, // by tomorrow it begins with another day
  });
  const fields = useRef<HTMLDivElement>(null);
  const reloadIfStale = useReloadIfStale();

  const clientOf = (project: string) => projects.find(({ id }) => sameId(id, project))?.client_id;
  const projectClient = clientOf(form.project_id); // it pays, whoever else is chosen
  const chooseProject = (project_id: string) => {
    const client = clientOf(project_id);
    change({ project_id, ...(client && { client_id: String(client) }) });
  };
  const save = async () => {
    const errors = {
      expense: findAmountError(form.expense),
      report_at: form.report_at ? undefined : 'Enter a date.',
      ...unfinishedDays(fields.current!),
    };
    if (Object.values(errors).some(Boolean)) return { errors };
    const { project_id, client_id, notes, report_at, is_paid } = form;
    const { outcome, answer } = await createExpenseOnce(
      {
        expense: readAmount(form.expense)!,
        notes: notes.trim(),
        report_at,
        is_paid,
        ...(project_id && { project_id }),
        ...(client_id && { client_id }),
      },
      draft.sent,
      onCreated,
    );
    reloadIfStale(answer);
    if (outcome !== 'done') return explained(answer);
    draft.forget();
    onClose();
    toastSuccess('Expense added.');
    onCreated(answer.expense);
  };

  return (
    <FormDialog
      title="Add expense"
      className="w-[480px]"
      isChanged={!isEqualObject(form, opened)}
      draft={draft}
      onClose={onClose}
      save={save}
      canSave={form.expense.trim() !== ''}
      saveLabel={
        <>
          <Check className="tlm-i tlm-i-14" /> Add expense
        </>
      }
      failureText="Couldn't save expense."
    >
      <FormField name="expense" label="Amount (USD)" value={form.expense}>
        {(control) => (
          <NumberInput
            {...control}
            placeholder="0.00"
            isFocused
            value={form.expense}
            onChange={(expense) => change({ expense })}
          />
        )}
      </FormField>
      <TextField
        name="notes"
        label="Notes / vendor / what it was for"
        placeholder="e.g. AWS Sept hosting, Stripe fees, parking…"
        value={form.notes}
        onChange={(notes) => change({ notes })}
      />
      <div ref={fields} className="grid grid-cols-2 items-end gap-4 max-sm:grid-cols-[1fr_auto] max-sm:gap-3">
        <TextField
          name="report_at"
          label="Date"
          value={form.report_at}
          type="date"
          onChange={(day) => change({ report_at: day })}
        />
        <label className="flex h-10 items-center gap-2">
          <Checkbox checked={form.is_paid} onChange={({ target }) => change({ is_paid: target.checked })} />
          Already paid
        </label>
      </div>
      <FormField name="project_id" label="Project (optional — can attribute later)" value={form.project_id}>
        {(control) => (
          <SelectInput {...control} value={form.project_id} onChange={({ target }) => chooseProject(target.value)}>
            <option value="">— unattributed —</option>
            {optionsOf(projects, form.project_id, 'open')}
          </SelectInput>
        )}
      </FormField>
      <FormField name="client_id" label="Client (optional, auto-fills from project)" value={form.client_id}>
        {(control) => (
          <SelectInput
            {...control}
            value={projectClient ?? form.client_id}
            disabled={Boolean(projectClient)}
            onChange={({ target }) => change({ client_id: target.value })}
          >
            <option value="">— none —</option>
            {optionsOf(clients, projectClient ?? form.client_id, ...ACTIVE_CLIENT_STATUSES)}
          </SelectInput>
        )}
      </FormField>
    </FormDialog>
  );
}

type Choice = Pick<Project, 'id' | 'name'> & { readonly status?: string | null };

/** Those in one of the statuses, and the chosen one in any: a project's client may have gone inactive. */
const optionsOf = (rows: readonly Choice[], chosen: string, ...statuses: readonly string[]) =>
  rows
    .filter(({ id, status }) => !status || statuses.includes(status) || sameId(id, chosen))
    .map(({ id, name }) => (
      <option key={id} value={id}>
        {name}
      </option>
    ));
