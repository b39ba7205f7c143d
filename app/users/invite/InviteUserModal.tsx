/*
 * Shows the dialog that invites one person, with their details on one side and the open projects
 * on the other. What is typed lives in a form draft, and the projects come from useOpenProjects,
 * grouped by client. Saving checks the two required fields and sends the invitation with a token
 * that outlives a lost answer. A failure is explained and leaves the draft as it is; a success
 * forgets the draft and hands the new invitation to the caller.
 */
import { useState } from 'react';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { keptAsText } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { CompanyRole, PendingInvite } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { inviteUser } from '#core/services/members.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { AvatarColorField } from '../AvatarColorField.tsx';
import { isNamed, namedInColor } from '../namedInColor.ts';
import { useLookAfterwards } from '../useLookAfterwards.ts';
import { ProjectChooser } from './ProjectChooser.tsx';
import { useOpenProjects } from './useOpenProjects.ts';

interface InviteUserModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Takes the invitation in, and closes the dialog. */
  readonly onInvited: (invite: PendingInvite) => void;
  /** Loads the invitations anew. */
  readonly reload: () => unknown;
}

/** Invites one person into the company, and into projects of theirs. */
export function InviteUserModal({ isOpen, ...props }: InviteUserModalProps) {
  // The open state stops at the fade; the dialog inside takes no such prop and keeps the draft,
  // the requests and the scroll box to itself.
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <InviteUserDialog {...props} />
    </FadeOut>
  );
}

interface Form {
  readonly name: string;
  readonly email: string;
  readonly user_role: CompanyRole;
  readonly color: string;
  /**
   * Ids in the order of ticking. They may name projects that are no longer offered, which is why
   * they are filtered again before sending.
   */
  readonly projects: readonly Project['id'][];
}

/**
 * Both the starting values and the measure for whether anything was changed, so a new default
 * belongs here.
 */
const BLANK: Form = { name: '', email: '', user_role: 'user', color: '', projects: [] };
/**
 * Name and color form one part because typing a name goes through namedInColor, which works with
 * the color as well. The words of that part tell the name alone.
 */
const PARTS: readonly FormPart<Form>[] = [
  { label: 'Name', fields: ['name', 'color'], words: ({ name }) => name },
  { label: 'Email', fields: ['email'] },
  { label: 'Role', fields: ['user_role'], words: () => '' },
  { label: 'Add to Projects', fields: ['projects'], words: () => '' },
];
/**
 * The options in the order in which they are listed. A hint appears below the field only while its
 * role is the selected one.
 */
const ROLES: readonly { readonly role: CompanyRole; readonly label: string; readonly hint?: string }[] = [
  { role: 'user', label: 'User' },
  { role: 'guest_user', label: 'Guest User' },
  {
    role: 'worker',
    label: 'Vendor',
    hint: "Vendors never sign in, so they can't be invited. Use “Add Vendor” instead.",
  },
  { role: 'admin', label: 'Admin', hint: 'Sees all money and can change everything.' },
];

function InviteUserDialog({ onClose, onInvited, reload }: Omit<InviteUserModalProps, 'isOpen'>) {
  const { state } = useAppContext();
  const [form, change, draft] = useFormDraft('Invite User', BLANK, { parts: PARTS, isNew: true });
  // Kept as state and not as a ref, so that the dialog renders again once the element exists and
  // ProjectChooser receives it instead of null.
  const [box, setBox] = useState<HTMLElement | null>(null);
  const noteEnd = useLookAfterwards(reload);
  const open = useOpenProjects();
  const { name, email, user_role, color, projects } = form;

  const invite = async () => {
    // Spaces alone count as empty: a name of " " gets the message.
    const errors = {
      name: name.trim() ? undefined : 'User name is required.',
      email: email.trim() ? undefined : 'User email is required.',
    };
    // Both fields are checked before returning, so two missing ones are reported together, and no
    // token is made for an incomplete form.
    if (errors.name || errors.email) return { errors };
    // Sent again after a lost answer, it is the same invitation.
    const sent = keptAsText<{ readonly email: string; readonly token: string }>(draft.sent);
    const before = sent.now();
    // The token belongs to the email. If T was kept for one address, trying again with that
    // address sends T once more, while a corrected address gets a new token. A changed name, role
    // or project list doesn't matter here.
    const token = before?.email === email ? before.token : makeUuid();
    // Stored before the request starts; stored afterwards, it would be missing in the very case it
    // is for, when no answer arrives.
    sent.set({ email, token });
    // Stays undefined while the open projects aren't known. The ids are then sent as they were
    // ticked, since there is nothing to compare them with.
    const offered = open.data && new Set(open.data.flatMap(({ entries }) => entries.map(({ project }) => project.id)));
    // With p1 and p2 ticked and only p2 still offered, just p2 is sent.
    const answer = await inviteUser({
      name,
      email,
      user_role,
      color,
      token,
      project_ids: offered ? projects.filter((id) => offered.has(id)) : projects, // one may have been closed meanwhile
    });
    if (!answer.success) {
      // A refusal that did arrive settles the attempt, so the next one starts with a new token.
      // Without an answer the invitation may exist already, and the token has to stay for the
      // repetition.
      if (!isUnanswered(answer)) sent.set(undefined);
      noteEnd(answer);
      return explained(answer);
    }
    // Reached only on success. After a failure the typed fields remain for another try.
    draft.forget();
    toastSuccess('Invite user successfully.');
    onInvited(answer.invite);
  };

  // The color is blanked before the comparison, so a color alone doesn't count as a change, while
  // a name, an email, another role or a ticked project does. The box around both columns is what
  // scrolls on phones; on wider screens each column scrolls by itself.
  return (
    <FormDialog
      title="Invite User"
      className={`w-[880px] tlm-card-fields md:h-[calc(100dvh-64px)] ${FULL_ON_PHONES}`}
      bodyClassName="flex min-h-0 flex-1"
      isChanged={!isEqualObject({ ...form, color: '' }, BLANK)}
      draft={draft}
      onClose={onClose}
      save={invite}
      saveLabel="Invite"
      failureText="Failed to invite user."
    >
      <div
        ref={setBox}
        className="tlm-scrollbar min-w-0 flex-1 max-md:overflow-y-auto md:grid md:grid-cols-[360px_minmax(0,1fr)]"
      >
        <div className="tlm-scrollbar flex flex-col gap-4 p-4 md:overflow-y-auto md:px-6 md:py-5">
          <TextField
            name="name"
            label="Name"
            required
            isFocused
            autoComplete="off"
            value={name}
            onChange={(typed) => change(namedInColor(typed, color, state.company_users))}
          />
          <TextField
            name="email"
            label="Email"
            type="email"
            required
            autoComplete="off"
            value={email}
            onChange={(typed) => change({ email: typed })}
          />
          <FormField
            name="user_role"
            label="Role"
            hint={ROLES.find(({ role }) => role === user_role)?.hint}
            value={user_role}
          >
            {(control) => (
              <SelectInput
                {...control}
                value={user_role}
                onChange={({ target }) => change({ user_role: target.value as CompanyRole })}
              >
                {ROLES.map(({ role, label }) => (
                  <option key={role} value={role}>
                    {label}
                  </option>
                ))}
              </SelectInput>
            )}
          </FormField>
          <AvatarColorField
            label="Color"
            hint={isNamed(name) ? 'Auto-assigned. Click to customize.' : 'Color picks itself once you enter a name.'}
            color={color}
            onChoose={(chosen) => change({ color: chosen })}
          >
            {name.trim() && color && <UserAvatar user={{ name, color }} size="lg" />}
          </AvatarColorField>
        </div>
        <div
          role="group"
          aria-labelledby="invite_projects"
          aria-describedby="invite_projects_help"
          className="flex min-h-0 flex-col border-line p-4 max-md:border-t-8 max-md:border-fill md:border-l md:px-6 md:py-5"
        >
          <h3 id="invite_projects" className="input-label mb-0.5">
            Add to Projects
          </h3>
          <p id="invite_projects_help" className="mb-2.5 text-12 text-ink-3">
            Optional. Selected projects will have this user added with the &apos;assigned&apos; role when they accept
            the invite.
          </p>
          <Loaded request={open} skeleton={<Spinner size="md" />}>
            {(groups) =>
              groups.length > 0 ? (
                <ProjectChooser
                  groups={groups}
                  chosen={projects}
                  onChoose={(chosen) => change({ projects: chosen })}
                  dialogBox={box}
                />
              ) : (
                <p className="text-ink-3">No open projects to add this user to.</p>
              )
            }
          </Loaded>
        </div>
      </div>
    </FormDialog>
  );
}
