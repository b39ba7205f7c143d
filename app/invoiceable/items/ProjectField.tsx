/*
 * Lets the user pick a project from a dropdown whose button shows the badge and name of the
 * current one. The parent owns the chosen id; the field itself keeps only whether the dropdown is
 * limited to active projects.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { ProjectDropdown } from '#components/projects/ProjectDropdown.tsx';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { FormField } from '#ui/forms/FormField.tsx';

interface ProjectFieldProps {
  /** Empty while none is chosen. */
  readonly value: Project['id'];
  readonly onChange: (id: Project['id']) => void;
}

/** The project that an item is billed to. */
export function ProjectField({ value, onChange }: ProjectFieldProps) {
  // Searches all projects in the store, whatever activeOnly says. An empty or unknown id finds
  // none, and the button then reads "Select Project" without a badge.
  const project = useSelect('projects', (projects) => projects.find(({ id }) => id === value));
  // Belongs to the mounted field and not to the form, so it is in no draft and starts as true
  // again.
  const [activeOnly, setActiveOnly] = useState(true);
  return (
    <FormField name="project_id" label="Project" value={value} required>
      {(control) => (
        <ProjectDropdown
          {...control}
          className="tlm-form-input flex items-center gap-2 pr-4 text-left"
          selectedProjectId={value}
          activeOnly={activeOnly}
          onActiveToggle={() => setActiveOnly(!activeOnly)}
          onSelect={({ id }) => onChange(id)}
        >
          {project && <ProjectBadge project={project} />}
          <span className={`min-w-0 flex-1 truncate ${project ? '' : 'font-normal text-ink-3'}`}>
            {project?.name ?? 'Select Project'}
          </span>
          <ChevronDown className="tlm-i tlm-i-14 flex-none text-field" />
        </ProjectDropdown>
      )}
    </FormField>
  );
}
