/*
 * Shows projects as badges, menu rows, picker buttons and a menu inside a separate dropdown. The
 * lists are built once from the sample agency, and the pickers share one chosen id, so a choice in
 * one is passed to the others that take it. The dropdown example keeps its own state.
 */
import { useRef, useState } from 'react';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { ProjectMenuItem } from '#components/projects/ProjectMenuItem.tsx';
import { ProjectPickerButton } from '#components/projects/ProjectPickerButton.tsx';
import { ProjectSelectMenu } from '#components/projects/ProjectSelectMenu.tsx';
import { clients, projects } from '#testing/samples/agency.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Specimen } from './Specimen.tsx';

/**
 * Taken by position, with the fourth and sixth left out, so reordering the samples changes which
 * project each example shows.
 */
const [trails, campaign, shop, , booking, , website] = projects;
const OPEN = projects.filter(({ status }) => status === 'open');

/**
 * Copies the first project 2,000 times and then replaces id, name and client, so the ids stay
 * unique while other fields are shared. Clients take turns: with three of them, entry 3 would be
 * Project 4 with the first client again.
 */
const MANY = Array.from({ length: 2000 }, (_, at) => {
  const { id, name, color } = clients[at % clients.length]!;
  return {
    ...trails!,
    id: `many-${at}`,
    name: `Project ${at + 1}`,
    client_id: id,
    client_name: name,
    client_color: color,
  };
});

export default function Projects() {
  // The large picker receives this id too, but its own ids run from many-0 to many-1999, so it
  // starts with a choice that is not in its list. Picking there likewise sets an id from that
  // large list for the others.
  const [chosen, setChosen] = useState('p5');
  // Asks for no more than an id, so whatever project object a picker hands over will do.
  const choose = ({ id }: { readonly id: string }) => setChosen(id);
  return (
    <>
      <Specimen label="Badges: sizes, without acronym or client, with a long code, as a button, with the name">
        {(['xs', 'sm', 'md', 'lg'] as const).map((size) => (
          <ProjectBadge key={size} project={trails} size={size} />
        ))}
        <ProjectBadge project={{ name: 'Studio Website' }} />
        <ProjectBadge project={{ name: 'Conference 2026', acronym: 'CONFERENCE-2026' }} />
        <ProjectBadge project={shop} onClick={() => {}} />
        <ProjectBadge project={campaign} size="md" showName />
        <div className="w-44">
          <ProjectBadge project={booking} showName nameClassName="font-medium" />
        </div>
      </Specimen>
      <Specimen label="Rows: focused, with the client, long" className="tlm-menu w-72">
        <ProjectMenuItem project={trails} focused />
        <ProjectMenuItem project={shop} showClient onClick={() => {}} />
        <ProjectMenuItem project={booking} showClient />
        <ProjectMenuItem project={website} showClient />
      </Specimen>
      <Specimen label="Pickers: chosen, none, missing, without projects, 2,000 projects">
        <ProjectPickerButton projects={projects} selectedProjectId={chosen} onSelect={choose} />
        <ProjectPickerButton projects={projects} selectedProjectId={chosen} onSelect={choose} showName />
        <ProjectPickerButton projects={projects} onSelect={choose} placeholder="No Project" />
        <ProjectPickerButton projects={projects} onSelect={choose} hasError />
        <ProjectPickerButton onSelect={choose} placeholder="Unattached" />
        <ProjectPickerButton projects={MANY} selectedProjectId={chosen} onSelect={choose} placeholder="Find project" />
      </Specimen>
      <Specimen label="The menu in a dropdown of one's own, with the switch to open projects">
        <OwnDropdown />
      </Specimen>
    </>
  );
}

/**
 * Shows what a caller must supply when not using the picker button: the trigger, the open state
 * and the filtering of the list. The selected id is fixed, so picking a project just closes the
 * menu.
 */
function OwnDropdown() {
  const [isOpen, setIsOpen] = useState(false);
  // The menu shows the switch, but the list is chosen here: true passes the open projects, false
  // all of them. Switching leaves the dropdown open.
  const [isActiveOnly, setIsActiveOnly] = useState(true);
  // Handed to Dropdown so that it knows the button it belongs to.
  const trigger = useRef<HTMLButtonElement>(null);
  // Serves a pick, the menu's own closing and the dropdown's closing alike, so these paths end in
  // the same state.
  const close = () => setIsOpen(false);
  return (
    <>
      <button
        ref={trigger}
        type="button"
        className="tlm-btn btn-secondary"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        Select Project
      </button>
      <Dropdown isOpen={isOpen} trigger={trigger} label="Projects" className="" onClose={close}>
        <ProjectSelectMenu
          projects={isActiveOnly ? OPEN : projects}
          selectedProjectId="p2"
          onSelect={close}
          onClose={close}
          showActiveToggle
          activeOnly={isActiveOnly}
          onActiveToggle={() => setIsActiveOnly(!isActiveOnly)}
        />
      </Dropdown>
    </>
  );
}
