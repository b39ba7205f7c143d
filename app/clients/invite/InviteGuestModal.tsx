import { useId } from 'react';
import { guestQuestion } from '#components/clients/guestQuestion.ts';
import { keptAsText } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { getClientProjects, inviteClientGuest } from '#core/services/clients.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { useAskOnce } from '#ui/dialogs/useAskOnce.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { DescribedChoice } from '#ui/forms/DescribedChoice.tsx';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';

interface InviteGuestModalProps {
  /** Whose guest it will be; none while it is closed. */
  readonly client: Client | undefined;
  readonly onClose: () => void;
}

/** Invites somebody of a client, for all of its projects or for some. */
export function InviteGuestModal({ client, onClose }: InviteGuestModalProps) {
  return (
    <FadeOut isOpen={client !== undefined} ms={300}>
      {client && <InviteGuestDialog client={client} onClose={onClose} />}
    </FadeOut>
  );
}

interface Form {
  readonly email: string;
  readonly hasAll: boolean;
  readonly projects: readonly Project['id'][];
}

interface Invitation {
  readonly email: string;
  readonly token: string;
}

const BLANK: Form = { email: '', hasAll: false, projects: [] };
const PARTS: readonly FormPart<Form>[] = [
  { label: 'Guest Email', fields: ['email'] },
  { label: 'Projects', fields: ['hasAll', 'projects'], words: () => '' },
];

function InviteGuestDialog({ client, onClose }: InviteGuestModalProps & { readonly client: Client }) {
  const [form, change, draft] = useFormDraft('Invite Guest', BLANK, { of: client.id, parts: PARTS });
  const { data, failure, reload } = useRequest(client.id, (signal) =>
    getClientProjects(client.id, { status: 'open' }, signal),
  );
  const { email, hasAll, projects } = form;
  /** Sent again after a lost answer, it is the same invitation. */
  const sent = keptAsText<Invitation>(draft.sent);
  const askOnce = useAskOnce();
  const allId = useId();

  const invite = async () => {
    const open = data?.projects.filter(({ id }) => projects.includes(id)).map(({ id }) => id) ?? [];
    const errors = {
      email: email.trim() ? undefined : 'Enter an e-mail address.',
      projects: hasAll || open.length > 0 ? undefined : 'Choose a project, or all of them.',
    };
    if (Object.values(errors).some(Boolean)) return { errors };
    if (!(await askOnce(guestQuestion(email, client.name)))) return;
    const before = sent.now();
    const invitation = before?.email === email ? before : { email, token: makeUuid() };
    sent.set(invitation);
    const answer = await inviteClientGuest(client.id, {
      ...invitation,
      access_all: hasAll,
      projects: hasAll ? [] : open,
    });
    if (!answer.success) return answer;
    draft.forget();
    toastSuccess('Invite a guest successfully.');
    onClose();
  };

  const tick = (id: Project['id'], isTicked: boolean) =>
    change({ projects: isTicked ? [...projects, id] : projects.filter((other) => other !== id) });
  return (
    <FormDialog
      title="Invite Guest"
      className="w-[480px]"
      isChanged={!isEqualObject(form, BLANK)}
      draft={draft}
      onClose={onClose}
      save={invite}
      saveLabel="Invite"
      failureText="Failed to invite guest."
    >
      <TextField
        name="email"
        label="Guest Email"
        hint={`They will be a guest of ${client.name}.`}
        type="email"
        required
        isFocused
        value={email}
        onChange={(typed) => change({ email: typed })}
      />
      <DescribedChoice
        id={allId}
        title="Access all projects"
        description="Projects that you add later aren't among them."
      >
        <Checkbox
          id={allId}
          aria-describedby={`${allId}_text`}
          checked={hasAll}
          onChange={({ target }) => change({ hasAll: target.checked })}
        />
      </DescribedChoice>
      {!hasAll && failure !== undefined && <FailureNotice onRetry={reload}>{failure}</FailureNotice>}
      {!hasAll && !data && failure === undefined && (
        <p className="flex items-center gap-2 text-ink-3">
          <Spinner size="md" />
          Get project list for this client...
        </p>
      )}
      {!hasAll && data?.projects.length === 0 && (
        <p className="text-danger-ink">There is no projects for this client.</p>
      )}
      {!hasAll && data && data.projects.length > 0 && (
        <FormField name="projects" label="Select Projects" value={form}>
          {({ id, ...control }) => (
            <div id={id} role="group" aria-label="Projects" {...control} className="grid gap-2 sm:grid-cols-2">
              {data.projects.map((project) => (
                <label key={project.id} className="flex min-w-0 items-center gap-2">
                  <Checkbox
                    checked={projects.includes(project.id)}
                    onChange={({ target }) => tick(project.id, target.checked)}
                  />
                  <span className="truncate" title={project.name}>
                    {project.name}
                  </span>
                </label>
              ))}
            </div>
          )}
        </FormField>
      )}
    </FormDialog>
  );
}
