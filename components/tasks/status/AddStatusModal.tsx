/*
 * Shows the form for a new status and hands the finished row to the caller. The form's values live
 * in a draft held by StatusDialog, and the chosen parent steers the rest: with one, the dialog
 * speaks of a stage and asks for the next action and who takes it, and below "done" also for the
 * trigger. Saving checks the colour, passes the converted values to onAdd, and closes only if
 * nothing was refused. Values of fields that are hidden again stay in the form; toStatus leaves
 * out those that don't belong to the parent.
 */
import { Workflow } from 'lucide-react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { StatusRow } from '#core/records/task.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { ColorPicker } from '#ui/forms/ColorPicker.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { isComplete, STATUS_BUCKETS, type StatusForm, toStatus, toStatusForm } from './newStatus.ts';

interface AddStatusModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Takes the new status. What it refuses stays in the form, with the reason. */
  readonly onAdd: (status: Omit<StatusRow, 'order'>) => void | Promise<Refusal | void>;
  /** What the form begins with. */
  readonly existing?: StatusRow;
}

/** Defines a status of the workflow, or a stage: a finer step within one of its states. */
export function AddStatusModal({ isOpen, existing, ...props }: AddStatusModalProps) {
  // The key is built from the content of existing, so another starting row mounts a new dialog
  // with its own form, while an equal row in a new object keeps what was typed.
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <StatusDialog key={JSON.stringify(existing)} existing={existing} {...props} />
    </FadeOut>
  );
}

/**
 * A third value of true keeps an entry in the list but makes it impossible to choose.
 */
type Options = readonly (readonly [value: string, label: string, isLater?: true])[];

/**
 * The empty value stands for no parent. It is falsy, and that is what the dialog tests to hide the
 * stage fields.
 */
const PARENTS: Options = [
  ['', '(top-level status — no parent)'],
  ['active', 'Active'],
  ['done', 'Done'],
  ['closed', 'Closed'],
  ['hold', 'Hold (deprecated — prefer is_on_hold flag)'],
];
/**
 * The empty entry can be chosen, but a stage with it is not complete, so the Add button stays
 * disabled.
 */
const RESPONSIBLE: Options = [
  ['', '(pick one — required for stages)'],
  ['assignee', "Assignee (whoever's working on it)"],
  ['owner', 'Project owner'],
  ['client', 'Client (primary contact)'],
  ['specific_user', 'A specific user (set per task)'],
  ['deployer', 'Deployer (team role)'],
  ['external', 'External (free-text label)'],
];
/**
 * Unlike the two lists above, this one has no empty entry: a trigger can be changed but not
 * cleared.
 */
const TRIGGERS: Options = [
  ['manual', 'Moved by hand'],
  ['human_approval', 'Needs approval from someone else'],
  ['pr_merged', 'PR merged (coming soon)', true],
  ['staging_deploy', 'Staging deploy (coming soon)', true],
  ['file_check', 'File check (coming soon)', true],
];

/**
 * Spans both columns of the form's grid; on narrow screens the grid has a single column and the
 * class does nothing.
 */
const WIDE = 'sm:col-span-2';

/**
 * The labels repeat those drawn by StatusDialog, so a renamed field has to be renamed in both
 * places.
 */
const PARTS = [
  { label: 'Title', fields: ['title'] },
  { label: 'Bucket', fields: ['bucket'] },
  { label: 'Parent', fields: ['parent'] },
  { label: 'Next action', fields: ['nextAction'] },
  { label: 'Whose action', fields: ['responsibility'] },
  { label: 'Confirm when', fields: ['confirmTrigger'] },
  { label: 'Color', fields: ['color'] },
  { label: 'Visible', fields: ['visible'] },
] as const;

function StatusDialog({ existing, onClose, onAdd }: Omit<AddStatusModalProps, 'isOpen'>) {
  // Worked out again at each render, which is why the dialog compares it with the form by content
  // to tell whether anything was changed.
  const initial = toStatusForm(existing);
  const [form, change, draft] = useFormDraft('Status', initial, { of: existing?.value, parts: PARTS });
  // Ties a list to the form field of the same name: the name picks the value shown and is the key
  // under which a choice is written back.
  const select = (name: keyof StatusForm, label: string, options: Options) => (
    <FormField name={name} label={label} value={form[name]}>
      {(control) => (
        <SelectInput
          {...control}
          value={String(form[name])}
          onChange={({ target }) => change({ [name]: target.value })}
        >
          {options.map(([value, text, isLater]) => (
            <option key={value} value={value} disabled={isLater}>
              {text}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );

  async function add() {
    // The picker's value may be unfinished text, so the whole of it must match: "#1a2B3c" passes,
    // "#fff" and "1a2b3c" do not. The error is keyed by the field's name, and onAdd is not called.
    if (!/^#[\da-f]{6}$/i.test(form.color))
      return { errors: { color: 'Write it as # and six digits, or choose one.' } };
    // May be answered at once or later. A refusal is returned to FormDialog with the form
    // untouched, so the person can correct it and add again.
    const refusal = await onAdd(toStatus(form));
    if (refusal) return refusal;
    // The draft goes only after the status was accepted; dropped any earlier, a refusal would cost
    // the person their input.
    draft.forget();
    onClose();
  }

  return (
    <FormDialog
      title={form.parent ? 'Add Stage' : 'Add Status'}
      icon={<Workflow className="tlm-i text-ink-3" />}
      className="w-[620px]"
      bodyClassName="tlm-scrollbar grid gap-4 overflow-y-auto px-6 py-4 *:min-w-0 sm:grid-cols-2"
      isChanged={!isEqualObject(form, initial)}
      draft={draft}
      onClose={onClose}
      save={add}
      saveLabel="Add"
      canSave={isComplete(form)}
    >
      <TextField
        name="title"
        label="Title"
        className={WIDE}
        placeholder=""
        isFocused
        value={form.title}
        onChange={(title) => change({ title })}
      />
      {select('bucket', 'Bucket', STATUS_BUCKETS)}
      {select('parent', 'Parent', PARENTS)}
      {form.parent && (
        <>
          <TextField
            name="nextAction"
            label="Next action"
            placeholder='e.g. "Verify deployment", "Review and respond"'
            value={form.nextAction}
            onChange={(nextAction) => change({ nextAction })}
          />
          {select('responsibility', 'Whose action', RESPONSIBLE)}
          <p className={`tlm-hint -mt-2 ${WIDE}`}>
            Both fields required so the Feed can render "next: who, what." A stage without them fails the
            no-ambiguous-stages rule and the backend will reject it.
          </p>
        </>
      )}
      {form.parent === 'done' && (
        <>
          {select('confirmTrigger', 'Confirm when', TRIGGERS)}
          <p className={`tlm-hint -mt-2 ${WIDE}`}>
            How a task in this Done stage is confirmed. The automated triggers arrive with the task runner.
          </p>
        </>
      )}
      <FormField name="color" label="Color" value={form.color}>
        {(control) => <ColorPicker {...control} value={form.color} onChange={(color) => change({ color })} />}
      </FormField>
      <label className="flex w-fit items-center gap-2 self-end pb-1.5">
        <Checkbox checked={form.visible} onChange={({ target }) => change({ visible: target.checked })} />
        Visible
      </label>
    </FormDialog>
  );
}
