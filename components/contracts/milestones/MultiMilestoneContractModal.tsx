/*
 * Shows a dialog in which one name and several milestone rows become contracts of a project or a
 * client. The form lives in a draft; the rows are edited by MilestoneRows and come back whole
 * through change. On saving, the named rows go to createMilestonesOnce along with the draft's
 * record of what was sent, so that a repeated try makes nothing twice. After success the draft is
 * forgotten first, then the caller is told and the dialog closes.
 */
import { explained } from '#core/api/explained.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { NO_AMOUNT } from '#core/lib/money.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { Client } from '#core/records/client.ts';
import type { Contract } from '#core/records/contract.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { Money } from '../../presentation/Money.tsx';
import { keyOf } from '../contractOwner.ts';
import { createMilestonesOnce } from './createMilestonesOnce.ts';
import { MilestoneRows } from './MilestoneRows.tsx';
import {
  BLANK_MILESTONE,
  findAmountError,
  hasTerms,
  type Milestone,
  namedOf,
  toMilestonesForm,
  totalOf,
} from './milestones.ts';

interface MultiMilestoneContractModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /**
   * Called before onClose, and not at all when saving fails.
   */
  readonly onSaved?: (answer: { readonly contracts: readonly Contract[] }) => void;
  /**
   * Counts as "project" when left out. With "client", a given projectId is ignored.
   */
  readonly scope?: 'project' | 'client';
  /** Whose contracts they become, for the scope "client". */
  readonly clientId?: Client['id'] | undefined;
  /** Chosen in the dialog when none is given. */
  readonly projectId?: Project['id'] | undefined;
}

/** Makes several contracts at once under one name: the milestones of one piece of work. */
export function MultiMilestoneContractModal({ isOpen, ...props }: MultiMilestoneContractModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <MilestonesDialog {...props} />
    </FadeOut>
  );
}

/**
 * What the person has entered, as it is kept in the draft. Amounts stay as typed and are turned
 * into numbers on saving.
 */
interface Form {
  readonly name: string;
  readonly projectId: Project['id'];
  readonly milestones: readonly Milestone[];
}

const TITLE = 'Add multi-milestone contract';
/**
 * Names the parts of the form in words. A project's id would tell a reader nothing, so that part
 * gives no words.
 */
const PARTS: readonly FormPart<Form>[] = [
  { label: 'Contract name', fields: ['name'] },
  { label: 'Project', fields: ['projectId'], words: () => '' },
  {
    label: 'Milestones',
    fields: ['milestones'],
    // Rows without a name are skipped: " Design ", a blank one and "Build" give "Design, Build".
    words: ({ milestones }) =>
      namedOf(milestones)
        .map(({ name }) => name.trim())
        .join(', '),
  },
];

function MilestonesDialog({
  onClose,
  onSaved,
  scope = 'project',
  clientId,
  projectId: givenId,
}: Omit<MultiMilestoneContractModalProps, 'isOpen'>) {
  const isOfClient = scope === 'client';
  // The one case with a select for the project; otherwise the owner is fixed by the props.
  const choosesProject = !isOfClient && !givenId;
  // The state in which nothing counts as changed. A given project is part of it, so it does not
  // pass for something the person entered.
  const blank: Form = { name: '', projectId: givenId ?? '', milestones: [BLANK_MILESTONE] };
  // With a fixed owner the draft is filed under that owner, so what was typed for one project does
  // not turn up at another. Where the project is chosen in the form, there is no owner yet to file
  // it under.
  const [form, change, draft] = useFormDraft(TITLE, blank, {
    of: choosesProject ? '' : keyOf(isOfClient ? { clientId } : { projectId: givenId }),
    parts: PARTS,
    isNew: true,
  });
  const projects = useSelect('projects', (all) => all.filter(({ status }) => status === 'open'));
  const { name, milestones } = form;
  // A draft may name one that was closed since.
  const projectId = choosesProject ? (projects.find(({ id }) => id === form.projectId)?.id ?? '') : givenId;
  // Rows without a name become no contracts, so they do not count: three rows with one name make
  // "Create 1 contract".
  const count = namedOf(milestones).length;

  // Returns the errors or an explained failure for the dialog to show, and nothing once the
  // contracts are made. A wrong amount is caught here and not by canSave, so that pressing the
  // button can say what is wrong. Rows without a name are not checked, as they are not sent.
  async function create() {
    if (namedOf(milestones).some(findAmountError)) return { errors: { amount: NO_AMOUNT } }; // its row says so itself
    const owner = isOfClient ? { clientId } : { projectId };
    // The answer to an earlier try may have been lost after the server did the work. What the
    // draft remembers as sent lets this try take that into account.
    const { outcome, answer } = await createMilestonesOnce(owner, toMilestonesForm(name, milestones), draft.sent);
    // Leaves before the draft is forgotten, so a failed try keeps the dialog open with all that
    // was typed.
    if (outcome !== 'done') return explained(answer);
    draft.forget();
    // Counts what the server made, not the rows on screen.
    const made = answer.contracts.length;
    toastSuccess(`Created ${made} milestone${made === 1 ? '' : 's'}`);
    onSaved?.(answer);
    onClose();
  }

  // Enter does not save, since it is easily pressed within a row while others are unfinished. With
  // no named row the count is blank and leaves two spaces in the label, which replace narrows to
  // one: "Create contracts".
  return (
    <FormDialog
      title={TITLE}
      className="mt-[8dvh] max-h-[85dvh] w-[720px]"
      backdrop="flex items-start justify-center bg-backdrop"
      isChanged={!isEqualObject(form, blank)}
      draft={draft}
      onClose={onClose}
      save={create}
      savesOnEnter={false}
      saveLabel={`Create ${count || ''} contract${count === 1 ? '' : 's'}`.replace('  ', ' ')}
      busyLabel="Saving…"
      canSave={name.trim() !== '' && (isOfClient || Boolean(projectId)) && hasTerms(milestones)}
      failureText="Failed to create contract"
    >
      <div className="grid gap-3 *:min-w-0 md:grid-cols-2">
        <FormField name="name" label="Contract name" className={choosesProject ? '' : 'col-span-full'} value={name}>
          {(control) => (
            <TextInput
              {...control}
              size="sm"
              placeholder="e.g. Site redesign"
              isFocused
              autoComplete="off"
              value={name}
              onChange={({ target }) => change({ name: target.value })}
            />
          )}
        </FormField>
        {choosesProject && (
          <FormField name="project" label="Project" value={projectId}>
            {(control) => (
              <SelectInput
                {...control}
                size="sm"
                value={projectId}
                onChange={({ target }) => change({ projectId: target.value })}
              >
                <option value="">Choose…</option>
                {projects.map((project) => (
                  <option key={project.id} value={project.id}>
                    {formatClientProjectTitle(project.client_name, project.name, ' — ')}
                  </option>
                ))}
              </SelectInput>
            )}
          </FormField>
        )}
      </div>
      <section>
        <div className="mb-2 flex items-baseline justify-between gap-2">
          <h3 className="text-14 font-semibold">Milestones</h3>
          <p className="text-12 text-ink-3">
            Total:{' '}
            <Money
              amount={totalOf(milestones)}
              kind="clientRate"
              format="local"
              className="text-20 font-semibold text-ink"
            />
          </p>
        </div>
        <MilestoneRows milestones={milestones} onChange={(rows) => change({ milestones: rows })} />
      </section>
    </FormDialog>
  );
}
