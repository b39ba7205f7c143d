import { useRef } from 'react';
import { guestQuestion } from '#components/clients/guestQuestion.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { inviteClientGuest } from '#core/services/clients.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { useAskOnce } from '#ui/dialogs/useAskOnce.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { ColleagueNotice } from './ColleagueNotice.tsx';
import { useColleagueAt } from './useColleagueAt.ts';

type GuestProject = Pick<Project, 'id' | 'name' | 'client_id' | 'client_name'>;

interface InviteProjectGuestModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly project: GuestProject | undefined;
}

/** Invites somebody of the project's client to this project alone. */
export default function InviteProjectGuestModal({ isOpen, onClose, project }: InviteProjectGuestModalProps) {
  return (
    <FadeOut isOpen={isOpen && project !== undefined} ms={300}>
      {project &&
        (project.client_id ? (
          <InviteForm onClose={onClose} project={project} clientId={project.client_id} />
        ) : (
          <FormDialog
            title="Invite Guest"
            className="w-[420px]"
            isChanged={false}
            onClose={onClose}
            cancelLabel="Close"
          >
            <p>
              Guests belong to a client, and “{project.name}” has none yet. Choose its client in the project's settings,
              then invite them.
            </p>
          </FormDialog>
        ))}
    </FadeOut>
  );
}

const BLANK = { email: '' };
const PARTS = [{ label: 'Guest Email', fields: ['email'] as const }];

interface InviteFormProps {
  readonly onClose: () => void;
  readonly project: GuestProject;
  readonly clientId: Client['id'];
}

function InviteForm({ onClose, project: { id, name, client_name }, clientId }: InviteFormProps) {
  const [{ email }, change, draft] = useFormDraft('Invite Guest', BLANK, { of: id, parts: PARTS });
  /** Sent again after a lost answer, it is the same invitation. */
  const sent = useRef({ email: '', token: '' });
  const askOnce = useAskOnce();
  const colleague = useColleagueAt(email);

  async function invite() {
    if (!email.trim()) return { errors: { email: 'Please enter valid email.' } };
    // A colleague becomes no guest: the server says so.
    if (!(await askOnce(colleague ? undefined : guestQuestion(email, client_name)))) return;
    if (sent.current.email !== email) sent.current = { email, token: makeUuid() };
    const answer = await inviteClientGuest(clientId, { ...sent.current, access_all: false, projects: [id] });
    if (!answer.success) return answer;
    draft.forget();
    toastSuccess('Invite a guest successfully.');
    onClose();
  }
  const leave = () => {
    draft.forget();
    onClose();
  };

  return (
    <FormDialog
      title="Invite Guest"
      className="w-[420px]"
      isChanged={email !== ''}
      draft={draft}
      onClose={onClose}
      save={invite}
      saveLabel="Confirm"
      failureText="Failed to invite guest."
    >
      <TextField
        name="email"
        label="Guest Email"
        hint={`They are invited to “${name}” alone.`}
        type="email"
        required
        isFocused
        value={email}
        onChange={(text) => change({ email: text })}
      />
      <ColleagueNotice colleague={colleague} projectId={id} onLeave={leave} />
    </FormDialog>
  );
}
