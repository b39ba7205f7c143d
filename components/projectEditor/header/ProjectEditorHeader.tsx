import { ChevronDown, ChevronUp } from 'lucide-react';
import { useState } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { FeaturedResources } from '../../files/thumbnail/FeaturedResources.tsx';
import { useOpenProject } from '../openProject.ts';
import { useProjectClient } from '../useProjectClient.ts';
import { HeaderActions } from './HeaderActions.tsx';
import { ProjectPeople } from './ProjectPeople.tsx';
import { ProjectTabs } from './ProjectTabs.tsx';

const UNTITLED = 'Untitled';

/** The top of the project editor: which project it is, who is in it, and the way to its panes. */
export function ProjectEditorHeader() {
  const { projectId, isNarrow, embedded, tab } = useOpenProject();
  const [foldedId, setFoldedId] = useState<string>();
  const isChatAlone = isNarrow && tab === 'message';
  const isFolded = isNarrow && foldedId === projectId;
  return (
    <header className="flex-none">
      {isNarrow && !embedded && <ProjectTabs />}
      <div className={isNarrow ? 'flex items-start pr-1 pl-4' : 'flex items-end gap-4 pt-3.5 pr-3 pb-3 pl-6'}>
        <div className={`min-w-0 flex-auto ${isNarrow && !isChatAlone ? 'pt-2 pb-3' : ''}`}>
          {isChatAlone ? null : isFolded ? (
            <FoldedTitle onUnfold={() => setFoldedId(undefined)} />
          ) : (
            <Title onFold={() => setFoldedId(projectId)} />
          )}
        </div>
        {!embedded && <HeaderActions />}
      </div>
      {!isNarrow && !embedded && <ProjectTabs />}
    </header>
  );
}

function FoldedTitle({ onUnfold }: { readonly onUnfold: () => void }) {
  const { fields } = useOpenProject();
  return (
    <div className="flex items-center gap-2">
      <IconButton Icon={ChevronDown} label="Unfold" onClick={onUnfold} />
      <h1 className="truncate text-16 font-semibold">{fields.name || UNTITLED}</h1>
    </div>
  );
}

function Title({ onFold }: { readonly onFold: () => void }) {
  const { fields, resources, openResource, isNarrow } = useOpenProject();
  const color = useProjectClient()?.color || DEFAULT_CLIENT_COLOR;
  return (
    <>
      {isNarrow ? (
        <button
          type="button"
          aria-label="Fold"
          className="tlm-target flex items-center gap-1 text-11 text-ink-3"
          onClick={onFold}
        >
          Project
          <ChevronUp className="tlm-i tlm-i-12" />
        </button>
      ) : (
        <small className="block text-11 text-ink-3">Project</small>
      )}
      <div className="flex min-h-8.5 flex-wrap items-center gap-x-3 gap-y-2">
        <div className="flex min-w-0 items-center gap-3">
          {fields.acronym && (
            <span
              className="tlm-project block max-w-32 flex-none truncate px-[7px] py-px font-mono text-12"
              style={{ backgroundColor: color, color: getTextColor(color) }}
            >
              {fields.acronym}
            </span>
          )}
          <h1 className="max-w-80 truncate text-20 font-semibold" title={fields.name}>
            {fields.name || UNTITLED}
          </h1>
        </div>
        <FeaturedResources resources={resources} onOpen={openResource} />
        <ProjectPeople />
      </div>
    </>
  );
}
