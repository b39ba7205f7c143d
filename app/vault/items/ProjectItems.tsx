/*
 * Draws a project's vault as two columns: the form, with loading, failure or access cards above
 * it, and the lists of shared and personal items. Both lists come from useProjectItems, and the
 * shared one appears only while its status is 'ok', which also supplies the key for the form and
 * for promoting. Each deletion or promotion is confirmed first, then sent, then passed to settle
 * with a check on the lists, and only then reported. The form's state lives outside: this
 * component holds just the setter, so it changes the form through functions of its current value.
 */
import { type Dispatch, memo, type SetStateAction, useEffect, useLayoutEffect, useRef } from 'react';
import { useProjectName } from '#components/projects/useProjectName.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { deletePersonalVaultItem, deleteVaultItem, promoteVaultItem } from '#core/services/vault.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useVault } from '#core/vault/useVault.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { isChanged, type ItemForm, newForm } from './itemForm.ts';
import type { OpenItem, ReadableItem } from './openItems.ts';
import { sealLogin } from './storeItem.ts';
import { useProjectItems } from './useProjectItems.ts';
import { VaultAccess } from './VaultAccess.tsx';
import { VaultItemForm } from './VaultItemForm.tsx';
import { VaultItemList } from './VaultItemList.tsx';

interface ProjectItemsProps {
  readonly projectId: Project['id'];
  readonly setForm: Dispatch<SetStateAction<ItemForm>>;
  /** Empties the form, or fills it from an item. Asks first. */
  readonly onFill: (item?: ReadableItem) => void;
  /** The person has been given the vault's key. */
  readonly onAccess: (() => void) | undefined;
}

/** The vault of one project. Its id is the key, too: what still comes for another project is dropped. */
export const ProjectItems = memo(function ProjectItems({ projectId, setForm, onFill, onAccess }: ProjectItemsProps) {
  const me = useAppContext().state.userData?.companyUser.id;
  const vault = useVault();
  const confirmDelete = useConfirmDelete();
  const projectName = useProjectName(projectId) ?? 'this project';
  const { shared, personal, reload, checkAccess, settle } = useProjectItems(projectId);
  const content = shared.data?.shared;
  // Narrowed once here: the key and the items exist only with status 'ok', so whatever needs them
  // tests this value.
  const open = content?.status === 'ok' ? content : undefined;

  // Nothing loaded yet does not count as shut out, so a first load or a failed one without data
  // leaves the form alone.
  const isShutOut = content !== undefined && !open;
  // A layout effect runs before the browser paints, so a login filled in from the shared vault is
  // not painted again once access is gone. A form without a source keeps what was typed: none of
  // it came from the vault.
  useLayoutEffect(() => {
    if (isShutOut) setForm((now) => (now.source ? newForm(now, undefined, false) : now));
  }, [isShutOut, setForm]);

  // Remembers the last known state across renders, and starts as false so that a vault which is
  // open at the first load does not count as newly opened.
  const wasShutOut = useRef(false);
  useEffect(() => {
    // Must read the ref before the next line overwrites it. With 'needs_request' and then 'ok',
    // the ref goes from true to false and onAccess runs once; a later reload that is 'ok' again
    // finds false and calls nothing.
    if (open && wasShutOut.current) onAccess?.();
    if (content) wasShutOut.current = !open;
  }, [content, open, onAccess]);

  const confirm = (title: string, item: ReadableItem, onConfirm: () => Promise<void>) =>
    confirmDelete({ title, message: item.login.name, onConfirm });
  // A list that is not there proves nothing, so undefined gives false and the item is not taken
  // for deleted.
  const lacks = (items: readonly OpenItem[] | undefined, { id }: OpenItem) =>
    items !== undefined && !items.some((item) => sameId(item.id, id));

  async function removeShared(item: ReadableItem) {
    const answer = await deleteVaultItem(projectId, item.id);
    // The list decides along with the answer: a deletion whose answer failed still counts as done
    // when the item is no longer in an open vault.
    const isGone = await settle(answer, (now) => now.shared?.status === 'ok' && lacks(now.shared.items, item));
    if (!isGone && !answer.success) return toastFailure({ ...answer, message: answer.data?.error }, 'Delete failed');
    toastSuccess('Item deleted');
    // The form may still hold the deleted item. Untouched, it is emptied; with changes, it loses
    // only its source, so the typed text stays and the next save adds a new item instead of
    // updating one that is gone.
    setForm((now) => {
      if (now.source?.id !== item.id) return now;
      return isChanged(now) ? { ...now, source: undefined } : newForm(now, undefined, false);
    });
  }

  // Leaves the form as it is, because the personal list has no edit action here that could have
  // filled the form from one of its items.
  async function removePersonal(item: ReadableItem) {
    const answer = await deletePersonalVaultItem(item.id);
    const isGone = await settle(answer, (now) => lacks(now.personal, item));
    if (!isGone && !answer.success) return toastFailure(answer, 'Delete failed');
    toastSuccess('Deleted');
  }

  async function promote(item: ReadableItem, key: string) {
    // Sealed before the request because the blob is needed twice: to be sent, and to recognise the
    // promoted item afterwards. The login goes in whole, including fields this client does not
    // know.
    const sealed = sealLogin(vault, item.login, key);
    const answer = await promoteVaultItem(projectId, item.id, sealed);
    // At once, so that nobody promotes it again while the lists are on their way.
    if (answer.success)
      personal.change((now) => ({ ...now, personal: now.personal.filter(({ id }) => id !== item.id) }));
    // The shared copy is looked for by its blob, not by the personal item's id. Finding it turns a
    // failed or lost answer into a success, so the person is not led to promote the item again.
    const isShared = await settle(
      answer,
      ({ shared: now }) =>
        now?.status === 'ok' && now.items.some(({ encrypted_blob }) => encrypted_blob === sealed.encrypted_blob),
    );
    if (!isShared && !answer.success) return toastFailure(answer, 'Could not promote');
    toastSuccess('Promoted to shared');
  }

  return (
    <div className="grid items-start gap-3 *:min-w-0 @min-[850px]:grid-cols-2 @min-[850px]:gap-x-4">
      <div className="grid gap-3 *:min-w-0">
        {shared.failure !== undefined && (
          <FailureNotice onRetry={shared.reload}>Failed to load vault items. {shared.failure}</FailureNotice>
        )}
        {(shared.isLoading || content?.status === 'loading') && (
          <p className="tlm-card min-h-60 p-4 text-ink-3">Loading…</p> // as high as the form, so that nothing jumps
        )}
        {content && content.status !== 'ok' && content.status !== 'loading' && (
          <VaultAccess
            projectId={projectId}
            access={content}
            onRequested={() => shared.change((now) => ({ ...now, shared: { status: 'requested' } }))}
            settle={settle}
          />
        )}
        <VaultItemForm
          projectId={projectId}
          sharedKey={open?.key}
          setForm={setForm}
          reload={reload}
          checkAccess={checkAccess}
          onCancel={onFill}
        />
      </div>
      <div className="grid gap-3 *:min-w-0">
        {open && (
          <VaultItemList
            title="Shared items"
            items={open.items}
            onEdit={onFill}
            onDelete={(item) => confirm('Delete this item?', item, () => removeShared(item))}
            canDelete={({ owner_company_user_id: owner }) => !owner || sameId(owner, me)}
          />
        )}
        <VaultItemList
          key={String(isShutOut)} // its former rows would hold what they could promote to
          title="Personal items"
          items={personal.data?.personal}
          onDelete={(item) => confirm('Delete this personal item?', item, () => removePersonal(item))}
          onPromote={
            open &&
            ((item) =>
              confirmDelete({
                title: `Promote ${item.login.name ? `"${item.login.name}"` : 'this item'} to shared?`,
                message: `Everybody in ${projectName} will read it.`,
                confirmLabel: 'Promote',
                // The key is the one of the render that built this action, and it is passed on so
                // that promote needs no lookup of its own.
                onConfirm: () => promote(item, open.key),
              }))
          }
        >
          {personal.isLoading && <p className="px-4 pb-3 text-ink-3">Loading…</p>}
          {personal.failure !== undefined && (
            <FailureNotice className="mx-4 mb-3" onRetry={personal.reload}>
              Failed to load personal items. {personal.failure}
            </FailureNotice>
          )}
        </VaultItemList>
      </div>
    </div>
  );
});
