/*
 * Puts the four parts of a client into one dialog and decides what has to be asked, saved or
 * forgotten before it closes. The details are a form whose state comes from `useClientForm`; the
 * other tabs work by themselves and are built once, apart from the typing. Ways out pass through
 * guards: one for the details, one for contracts and the invite, whose questions reach the tabs
 * through `FrameQuestions`. Saving closes after the server has agreed, deleting goes through
 * `deleteArchived`, and editing a project leaves its id in the store. The key of client and tab
 * starts everything afresh when either changes.
 */
import { useContext, useMemo } from 'react';
import { explained } from '#core/api/explained.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { isOwner } from '#core/session/role.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FormTabs } from '#ui/dialogs/FormTabs.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { ClientMark } from '../clients/ClientMark.tsx';
import { ContractsTab } from '../contracts/ContractsTab.tsx';
import { ClientWorkspaceInvite } from './ClientWorkspaceInvite.tsx';
import { deleteArchived } from './deleteArchived.ts';
import { ClientDetails } from './details/ClientDetails.tsx';
import { ClientProjects } from './projects/ClientProjects.tsx';
import { ClientSnapshot } from './snapshot/ClientSnapshot.tsx';
import { useClientForm } from './useClientForm.ts';

export type ClientTab = 'snapshot' | 'details' | 'projects' | 'contracts';

interface EditClientModalProps {
  /** From `useAllClients`: with its people and the senders that are watched. */
  readonly client: Client;
  /** The one that it opens on; its details without. */
  readonly tab?: ClientTab | undefined;
  /**
   * Also called after a deletion, and before a project's editor is asked for. By then the
   * questions about unsaved work have been answered.
   */
  readonly onClose: () => void;
  /**
   * Called before it closes once the server has the client's new details, which the store has by then. Not while a contract is
   * still being written: then it stays open.
   */
  readonly onUpdated: (client: Client) => void;
}

/**
 * The titles also tell `FormTabs` where to start, so two tabs must not share one.
 */
const TITLES: Readonly<Record<ClientTab, string>> = {
  snapshot: 'Snapshot',
  details: 'Details',
  projects: 'Projects',
  contracts: 'Contracts',
};

/** All that the company keeps about a client. */
export const EditClientModal = (props: EditClientModalProps) => (
  <OpenClient key={`${props.client.id} ${props.tab}`} {...props} />
);

function OpenClient({ client, tab = 'details', onClose, onUpdated }: EditClientModalProps) {
  const store = useContext(StoreContext)!;
  const isAdmin = useSelect('userData', isOwner);
  // What is left in `details` goes on to `ClientDetails`: the form as opened, the way to change
  // it, and the people taken off.
  const { form, draft, isChanged, save, ...details } = useClientForm(client);
  // Two frames: the dialog asks about the details by itself, and knows nothing of a contract or an offer being written.
  const ofDetails = useGuardedSteps();
  const ofOthers = useGuardedSteps();
  // Asks about contracts and the invite, then forgets the draft and takes the step. Forgetting has
  // to wait inside the guard: whoever decides to stay would otherwise lose the kept text. About
  // the details themselves somebody else must have asked before, either the dialog or `ofDetails`.
  const leave = (step: () => void) => {
    details.change({}); // where the dialog stays for those, what was typed here is kept again
    ofOthers.guard(() => {
      draft.forget();
      step();
    });
  };

  // Resolves to a refusal for the dialog to show, or to nothing once saved. The details are on the
  // server before the guard asks about a contract, so declining to leave doesn't take them back;
  // it merely keeps the dialog open and `onUpdated` uncalled.
  const update = async (): Promise<Refusal | void> => {
    const answer = await save();
    if (!answer.success) return explained(answer);
    toastSuccess('Update client info successfully.');
    ofOthers.guard(() => {
      onUpdated(answer.client);
      onClose();
    });
  };
  // The client is gone by the time it closes, so neither guard asks. The draft is forgotten first,
  // as there is nothing left to send it to. A refusal, also one's own "no" to the question, leaves
  // both draft and dialog alone.
  const remove = async (): Promise<Refusal | void> => {
    const refusal = await deleteArchived(store, client);
    if (refusal) return refusal;
    draft.forget();
    onClose();
  };
  // Up to two questions, one after the other: first about the details, then through `leave` about
  // the rest. It has to stay the same function between renderings, since the memo below depends on
  // it and would otherwise build the tabs again at each key.
  const editProject = useSteadyCallback((projectId: Project['id']) =>
    ofDetails.guard(() =>
      leave(() => {
        onClose();
        store.setItem('editProjectId', projectId);
      }),
    ),
  );

  // These aren't drawn again as somebody types into the details.
  const others = useMemo(
    () => ({
      snapshot: <ClientSnapshot clientId={client.id} />,
      invite: (
        <FrameQuestions value={ofOthers.questions}>
          <ClientWorkspaceInvite client={client} />
        </FrameQuestions>
      ),
      projects: <ClientProjects client={client} onEdit={editProject} />,
      contracts: (
        <FrameQuestions value={ofOthers.questions}>
          <p className="mb-3 text-ink-3">
            Client-level contracts are inherited by all projects under this client. Projects can exclude specific
            contracts.
          </p>
          <ContractsTab clientId={client.id} />
        </FrameQuestions>
      ),
    }),
    [client, editProject, ofOthers.questions],
  );
  // Gives the tabs from `others` the same padding. The details are left out because they change
  // with the form and bring their own.
  const tabOf = (name: Exclude<ClientTab, 'details'>) => ({
    title: TITLES[name],
    content: <div className="px-6 pt-5 pb-6 max-md:px-4">{others[name]}</div>,
  });
  // The outer frame is for the dialog and whatever has no nearer one, such as the projects. The
  // contracts and the invite sit in frames of their own inside it, which take precedence there.
  return (
    <FrameQuestions value={ofDetails.questions}>
      <FormDialog
        title="Edit Client"
        head={
          <span className="ml-2 flex min-w-0 flex-1 items-center gap-2.5 text-14 font-medium text-ink-2">
            <ClientMark color={client.color} isRound />
            <span className="truncate">{client.name}</span>
          </span>
        }
        className={`w-280 md:max-w-[calc(100vw-48px)] [&_.tlm-dialog-head]:border-b-0 [&>form>.tlm-notice]:mt-3 ${FULL_ON_PHONES}`}
        backdrop="flex items-start justify-center bg-backdrop md:py-8"
        bodyClassName="flex min-h-0 flex-1 flex-col"
        isChanged={isChanged}
        draft={draft}
        onClose={() => leave(onClose)}
        save={update}
        saveLabel="Update"
        savesOnEnter={false}
        failureText="Failed to update client info."
        foot={
          form.status === 'archived' && (
            <FormAction className="btn-ghost text-danger-ink" work={remove}>
              Delete client
            </FormAction>
          )
        }
      >
        <FormTabs
          label="Parts of the client"
          start={TITLES[tab]}
          isSticky
          tabs={[
            ...(isAdmin ? [{ ...tabOf('snapshot'), isPassing: true }] : []),
            {
              title: TITLES.details,
              content: <ClientDetails client={client} form={form} {...details} invite={others.invite} />,
            },
            { ...tabOf('projects'), isWaiting: true },
            { ...tabOf('contracts'), isWaiting: true },
          ]}
        />
      </FormDialog>
    </FrameQuestions>
  );
}
