/*
 * Shows the projects of a report in a ChoiceColumn, one group of rows for each client in the map,
 * and reports choices as partial changes of the filters. Which projects belong there is decided by
 * the caller; this code just adds headings and colours.
 */
import { useMemo } from 'react';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import { ClientMark } from '../../clients/ClientMark.tsx';
import { ProjectLine } from '../../projects/ProjectLine.tsx';
import { ChoiceColumn } from './ChoiceColumn.tsx';
import type { ReportProjectGroup } from './groupChosenProjects.ts';
import type { TimeFilters } from './reportFilters.ts';

/**
 * Of these, selectedClients is just read, to notice when the list shows other projects.
 */
type ProjectFilters = Pick<TimeFilters, 'selectedClients' | 'selectedProjects' | 'notProject' | 'isActiveProject'>;

interface ProjectColumnProps {
  /** Those of the chosen clients, by client id. */
  readonly projects: ReadonlyMap<Client['id'], ReportProjectGroup<Project>>;
  readonly filters: ProjectFilters;
  readonly onChange: (changes: Partial<ProjectFilters>) => void;
  /**
   * Left out, the list gets the default height of ChoiceColumn, 300 pixels.
   */
  readonly height?: number;
}

/** The projects of a report to choose from, below the names of their clients. */
export function ProjectColumn({ projects, filters, onChange, height }: ProjectColumnProps) {
  const { selectedClients, selectedProjects, notProject, isActiveProject } = filters;
  // Groups keep the order of the map. A project without a colour of its own is copied with the
  // colour of its client, so the record in the store stays as it is. The memo keeps groups the
  // same between renders, as ChoiceColumn asks.
  const groups = useMemo(
    () =>
      Array.from(projects, ([key, { client_name, client_color, projects: options }]) => ({
        key,
        title: (
          <span className="flex items-center gap-1.5 font-semibold">
            <ClientMark color={client_color} />
            <span className="truncate">{client_name}</span>
          </span>
        ),
        options: options.map((project) => (project.client_color ? project : { ...project, client_color })),
      })),
    [projects],
  );
  // Choosing a second client turns the key from "1" into "1,2", which mounts a new column and so
  // also drops the highlighted row.
  return (
    <ChoiceColumn
      key={selectedClients.join()} // other projects: the list begins at its top again
      kind="project"
      title="Projects"
      groups={groups}
      chosen={selectedProjects}
      onChoose={(ids) => onChange({ selectedProjects: ids })}
      isExcluding={notProject}
      onExclude={(isExcluding) => onChange({ notProject: isExcluding })}
      isActiveOnly={isActiveProject}
      height={height}
      onActiveOnly={(isActive) => onChange({ isActiveProject: isActive })}
    >
      {(project) => <ProjectLine project={project} />}
    </ChoiceColumn>
  );
}
