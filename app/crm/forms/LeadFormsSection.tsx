import { Plus } from 'lucide-react';
import { type FunctionComponent, useRef, useState } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import type { LeadForm } from '#core/records/lead.ts';
import { deleteLeadForm, listLeadForms, updateLeadForm } from '#core/services/leadForms.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { NewNameForm } from '../NewNameForm.tsx';
import { createFormOnce } from './createFormOnce.ts';
import { LeadFormCard } from './LeadFormCard.tsx';

/** Addresses to which forms on the company's own site post. */
export const LeadFormsSection: FunctionComponent = () => {
  const { data, isLoading, failure, reload } = useRequest('lead forms', listLeadForms);
  useRefetchOnReturn(() => void reload());
  const list = useRef<HTMLUListElement>(null);
  const focus = useFocusInPlace(list, data?.forms);
  const [snippetOf, setSnippetOf] = useState<LeadForm['id']>();

  async function create(name: string, unanswered: Unanswered<string>): Promise<boolean> {
    if (!name) {
      toastError("Give the form a name — it's what labels the leads it brings in");
      return false;
    }
    const answer = await createFormOnce(name, unanswered);
    if (answer.success) await reload();
    else toastFailure(answer, "Couldn't create that form");
    return answer.success;
  }

  async function change({ id }: LeadForm, enabled: boolean) {
    const answer = await updateLeadForm(id, { enabled });
    if (answer.success || !isUnreachable(answer)) await reload(); // somebody else may have deleted it
    return answer;
  }

  async function toggle(form: LeadForm) {
    const answer = await change(form, !form.enabled);
    if (!answer.success) return toastFailure(answer, "Couldn't change that");
    if (!form.enabled) return;
    offerUndoUntilDone({
      message: `“${form.name}” is turned off`,
      undo: () => change(form, true),
      failureText: "Couldn't change that",
    });
  }

  async function remove({ id, name }: LeadForm) {
    const isSure = await confirmed({
      title: `Delete “${name}”?`,
      message: 'Anything already posting to it will stop arriving.',
      confirmLabel: 'Delete',
    });
    if (!isSure) return;
    const answer = await deleteLeadForm(id);
    if (isStillThere(answer)) toastFailure(answer, "Couldn't delete that form");
    else await reload();
  }

  return (
    <div className="@container">
      <SettingsCard
        title="Forms"
        text="Point a form on your own site at one of these and submissions arrive as leads. Give each campaign or page its own form — the one that was used is how you tell where a lead came from."
        isWide
      >
        <NewNameForm
          of="form"
          label="Form name"
          placeholder="Form name, e.g. Meta – August campaign"
          Icon={Plus}
          buttonLabel="Create form"
          create={create}
          className="mb-4 flex-wrap"
        />
        {failure !== undefined && (
          <FailureNotice className="mb-4" onRetry={reload}>
            {failure}
          </FailureNotice>
        )}
        {isLoading && <p className="text-ink-3">Loading…</p>}
        {data?.forms.length === 0 && failure === undefined && (
          <p className="text-ink-3">No forms yet. Create one to get a URL you can point a form at.</p>
        )}
        <ul ref={list} tabIndex={-1} className="@container outline-none" {...focus}>
          {data?.forms.map((form) => (
            <LeadFormCard
              key={form.id}
              form={form}
              hasSnippet={form.id === snippetOf}
              onToggleSnippet={() => setSnippetOf((now) => (now === form.id ? undefined : form.id))}
              onSwitch={() => toggle(form)}
              onDelete={() => void remove(form)}
            />
          ))}
        </ul>
      </SettingsCard>
    </div>
  );
};
