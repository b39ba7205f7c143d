import { useCallback, useId, useState } from 'react';
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import { useOpenedDraft } from '#components/vault/drafts/useOpenedDraft.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useVault } from '#core/vault/useVault.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { DISCARD, DRAFT_PLACE, isChanged, type ItemDraft, ItemFormContext, newForm, reopenForm } from './itemForm.ts';
import type { ReadableItem } from './openItems.ts';
import { ProjectItems } from './ProjectItems.tsx';
import { VaultItemList } from './VaultItemList.tsx';

interface FirstClassItemsSectionProps {
  /** A vault that was closed to the person can be opened now. */
  readonly onAccess?: () => void;
}

/**
 * The logins that stand in the vault of a project itself, one project at a time. Those kept with a file, link or note are
 * in `components/vault/entries`. A lock takes all of it away, and gives back only what was being typed.
 */
export function FirstClassItemsSection(props: FirstClassItemsSectionProps) {
  return useVault().isUnlocked && <OpenSection {...props} />;
}

function OpenSection({ onAccess }: FirstClassItemsSectionProps) {
  const titleId = useId();
  const { projects } = useAppContext().state;
  const kept = useOpenedDraft<ItemDraft>(DRAFT_PLACE);
  const [projectId, setProjectId] = useState(kept?.projectId);
  const [form, setForm] = useState(() => (kept ? reopenForm(kept) : newForm(undefined, undefined, false)));
  const guard = useUnsavedChangesGuard(isChanged(form), DISCARD);
  if (projectId === undefined && projects[0]) setProjectId(projects[0].id);

  const choose = ({ id }: Project) =>
    id !== projectId &&
    guard(() => {
      setProjectId(id);
      setForm((now) => newForm(now, undefined, false));
    });
  const fill = useCallback((item?: ReadableItem) => guard(() => setForm((now) => newForm(now, item))), [guard]);

  return (
    <section aria-labelledby={titleId} className="@container mt-2 border-t border-line pt-5">
      <div className="mb-3 flex flex-wrap items-center justify-between gap-x-3 gap-y-2">
        <h2 id={titleId} className="text-16 font-semibold">
          First-class items (new)
        </h2>
        <div className="flex min-w-0 items-center gap-2">
          <span className="text-ink-3">Project</span>
          <ProjectPickerButton
            projects={projects}
            selectedProjectId={projectId}
            onSelect={choose}
            placeholder="Choose a project"
            showName
          />
        </div>
      </div>
      {projectId === undefined ? (
        <VaultItemList title="Personal items" items={undefined} />
      ) : (
        <ItemFormContext value={form}>
          <ProjectItems key={projectId} projectId={projectId} setForm={setForm} onFill={fill} onAccess={onAccess} />
        </ItemFormContext>
      )}
    </section>
  );
}
