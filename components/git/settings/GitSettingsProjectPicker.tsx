/*
 * Renders a controlled menu of projects: the parent owns the chosen id, hears of a new one through
 * onChange and hands it back as value. The project is looked up in the app state for its name and
 * badge. Only the filter for active projects is kept here.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { ProjectDropdown } from '../../projects/ProjectDropdown.tsx';

interface GitSettingsProjectPickerProps {
  /** The id of the chosen one; empty for none. */
  readonly value: string;
  readonly onChange: (id: string) => void;
}

/** A wide field that shows the chosen project by name and opens the menu of projects. */
export function GitSettingsProjectPicker({ value, onChange }: GitSettingsProjectPickerProps) {
  // Narrows the menu alone: selected is searched without it, so a chosen project that is not
  // active can still be shown.
  const [isActiveOnly, setIsActiveOnly] = useState(true);
  // Without a match this is undefined, and both the label and the field fall back to a text
  // without a name.
  const selected = useAppContext().state.projects.find(({ id }) => sameId(id, value));
  return (
    <ProjectDropdown
      aria-label={`Select Project${selected ? `: ${selected.name}` : ''}`}
      className="tlm-form-input flex items-center gap-2 pr-3 text-left"
      menuClassName="w-[360px] max-w-full"
      isSticky={false}
      selectedProjectId={value}
      onSelect={({ id }) => onChange(id)}
      activeOnly={isActiveOnly}
      onActiveToggle={() => setIsActiveOnly(!isActiveOnly)}
    >
      <span className={`flex min-w-0 flex-1 ${selected ? '' : 'font-normal text-ink-3'}`}>
        {selected ? <ProjectBadge project={selected} showName /> : 'Select a project to configure'}
      </span>
      <ChevronDown className="tlm-i tlm-i-12 text-field" />
    </ProjectDropdown>
  );
}
