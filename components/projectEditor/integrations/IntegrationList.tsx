/*
 * Lists the integrations of a project and opens the dialog that adds one. The rows come from the
 * answer held by the request, and edits made in rows or dialogs are written back into that answer
 * instead of being fetched again. Which keys are readable and which row was made last is kept
 * here, above the rows, so that a creation can set both.
 */
import { Plug, Plus } from 'lucide-react';
import { useState } from 'react';
import type { ProjectIntegration } from '#core/records/integration.ts';
import type { Project } from '#core/records/project.ts';
import type { Integrations } from '#core/services/integrations.ts';
import type { RequestState } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { PaneHead } from '../PaneHead.tsx';
import { CreateIntegrationDialog } from './CreateIntegrationDialog.tsx';
import { IntegrationHelpPanel } from './help/IntegrationHelpPanel.tsx';
import { IntegrationRow } from './IntegrationRow.tsx';

interface IntegrationListProps {
  readonly projectId: Project['id'];
  readonly integrations: readonly ProjectIntegration[];
  readonly request: RequestState<Integrations>;
}

export function IntegrationList({ projectId, integrations, request }: IntegrationListProps) {
  const [isCreating, setIsCreating] = useState(false);
  /** Whose keys are in clear. */
  const [revealed, setRevealed] = useState<readonly ProjectIntegration['id'][]>([]);
  /** The one that was just made comes into view, with its address and key. */
  const [made, setMade] = useState<ProjectIntegration['id']>();
  // Applies a change to the list inside the loaded answer and keeps the other parts of that
  // answer. It sends nothing, so callers use it after the server has agreed.
  const edit = (change: (all: readonly ProjectIntegration[]) => readonly ProjectIntegration[]) =>
    request.change((answer) => ({ ...answer, integrations: change(answer.integrations) }));
  const create = () => setIsCreating(true);

  return (
    <section aria-label="Integrations">
      <PaneHead
        title="Integrations"
        text="Connect external services to automatically create tasks"
        actions={
          <button type="button" className="tlm-btn btn-secondary" onClick={create}>
            <Plus className="tlm-i" />
            Add Integration
          </button>
        }
      />
      <IntegrationHelpPanel defaultOpen={integrations.length === 0} />
      {integrations.length === 0 ? (
        <div className="tlm-empty">
          <Plug className="tlm-i" />
          <strong>No integrations yet</strong>
          Connect webhooks, forms, or Zapier to create tasks automatically
          <button type="button" className="tlm-btn btn-primary" onClick={create}>
            Create First Integration
          </button>
        </div>
      ) : (
        <ul className="mt-4 grid gap-3 *:min-w-0">
          {integrations.map((integration) => (
            <IntegrationRow
              key={integration.id}
              ref={integration.id === made ? show : undefined}
              integration={integration}
              isRevealed={revealed.includes(integration.id)}
              onReveal={(isShown) =>
                setRevealed((ids) => [
                  ...ids.filter((id) => id !== integration.id),
                  ...(isShown ? [integration.id] : []),
                ])
              }
              onChange={(changes) =>
                edit((all) => all.map((row) => (row.id === integration.id ? { ...row, ...changes } : row)))
              }
              onDelete={() => edit((all) => all.filter(({ id }) => id !== integration.id))}
              onActivity={request.reload}
            />
          ))}
        </ul>
      )}
      <FadeOut isOpen={isCreating} ms={300}>
        <CreateIntegrationDialog
          projectId={projectId}
          known={integrations}
          onCreate={(created) => {
            // The list may already hold the new one, for instance when a reload after an uncertain
            // attempt brought it in. Taking it out first avoids a double row and a double React
            // key: ids 4 and 7 with 7 created again give 4 and 7, not 4, 7 and 7.
            edit((all) => [...all.filter(({ id }) => id !== created.id), created]);
            // Replaces the whole list, so keys revealed earlier are masked again. A row's own
            // onReveal adds or takes out just its id.
            setRevealed([created.id]);
            // Gives the row of this id the ref callback below, which moves the focus there.
            setMade(created.id);
          }}
          onUnknown={() => void request.reload()}
          onClose={() => setIsCreating(false)}
        />
      </FadeOut>
    </section>
  );
}

/**
 * Kept outside the component so that its identity never changes. React calls a new ref callback
 * after every render, and an inline one would keep pulling the focus back to the row. It is called
 * with null when the row goes away.
 */
const show = (row: HTMLElement | null) => row?.focus();
