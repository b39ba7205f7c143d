/*
 * Shows the task title input in its states, on sample people and projects inside a sample store.
 * NewTask is a small form: whatever is picked while typing is cut out of the title text and listed
 * below it, and submitting turns the rest into the created title. Title holds a fixed starting
 * text and passes no handlers for picks, so its mentions stay in the text. Nothing is sent from
 * here; all of it lives in component state.
 */
import { type FormEvent, type ReactNode, useState } from 'react';
import { TaskTitleMentionsInput } from '#components/tasks/title/TaskTitleMentionsInput.tsx';
import { useTitleProject } from '#components/tasks/title/useTitleProject.ts';
import type { Project } from '#core/records/project.ts';
import { people, projects } from '#testing/samples/agency.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

export default function TaskTitles({ isDark }: SectionProps) {
  return (
    <SampleStore isDark={isDark}>
      <Specimen label="What is picked leaves the title and stands beside it; so does a project code">
        <NewTask />
      </Specimen>
      <Specimen label="What nobody takes out stays, marked; several lines; disabled" className="flex flex-col gap-2">
        <Title label="Marked" initial="Ask @[Theo Okafor](1002) about the @[Booking](2) form" />
        <Title
          label="Several lines"
          isLong
          initial="Cluster the pins of the trail-finder map, keep the keyboard path through them, and tell @[Theo Okafor](1002) when the tiles are cached for offline use"
        />
        <Title label="Disabled" initial="Saving this one" disabled />
      </Specimen>
    </SampleStore>
  );
}

function NewTask() {
  const [title, setTitle] = useState('');
  const [picked, setPicked] = useState<string[]>([]);
  const [created, setCreated] = useState('');
  // Picks reach the title as markup, @[display](id), so the same string is rebuilt here to cut it
  // out. Only the first occurrence goes, and the spaces around it stay: taking out 2 and "Booking"
  // turns "Fix @[Booking](2) form" into "Fix  form" with two spaces. The updater form of both
  // setters keeps several picks in a row from overwriting each other.
  const takeOut = (id: string | number, display: string) => {
    setTitle((now) => now.replace(`@[${display}](${id})`, ''));
    setPicked((now) => [...now, display]);
  };
  // Undefined both before a choice and after choosing no project. Only the entry added to the
  // picked list tells the two apart.
  const [project, setProject] = useState<Project>();
  const typing = useTitleProject(title, {
    projects,
    project,
    // Runs with the new text and, if a project was chosen by it, the choice. Plain typing stops
    // after the title is set. A choice without a project still counts: it clears the project and
    // is listed as "No project".
    onType(text, choice) {
      setTitle(text);
      if (!choice) return;
      setProject(choice.project);
      setPicked((now) => [...now, choice.project?.name ?? 'No project']);
    },
  });
  // Not as the form's `action`: React would empty the title only after the first letters of the next one.
  const create = (event: FormEvent) => {
    // Without this the browser would submit the form itself and reload the page, losing the state.
    event.preventDefault();
    // Must read the title before it is emptied. A blank title gives an empty string, which hides
    // the "Created" text again.
    setCreated(title.trim());
    setTitle('');
    setPicked([]);
    setProject(undefined);
  };
  return (
    <form onSubmit={create} className="w-full max-w-[560px]">
      <Box>
        <TaskTitleMentionsInput
          aria-label="Title of the new task"
          placeholder="Add a new task..."
          value={title}
          {...typing}
          users={people}
          onAddUser={takeOut}
          onAddPriority={takeOut}
          onAddTag={takeOut}
          onProject={takeOut}
          onClient={takeOut}
        />
      </Box>
      <p className="tlm-hint">Assign with @, priority with !, tag with [, project with :, client with ;</p>
      <output className="mt-1 flex min-h-6 flex-wrap items-center gap-1" aria-label="Picked">
        {picked.map((entry, at) => (
          <span key={at} className="tlm-badge badge-primary">
            {entry}
          </span>
        ))}
        {created && <span className="text-ink-3">Created: {created}</span>}
      </output>
    </form>
  );
}

interface TitleProps {
  readonly label: string;
  readonly initial: string;
  readonly isLong?: boolean;
  readonly disabled?: boolean;
}

/**
 * The initial text is read on the first render only; a later change of that prop would not reach
 * the input.
 */
function Title({ label, initial, isLong = false, disabled }: TitleProps) {
  const [title, setTitle] = useState(initial);
  return (
    <Box>
      <TaskTitleMentionsInput
        aria-label={label}
        value={title}
        onChange={({ target }) => setTitle(target.value)}
        users={people}
        singleLine={!isLong}
        disabled={disabled}
      />
    </Box>
  );
}

const Box = ({ children }: { readonly children: ReactNode }) => (
  <div className="tlm-card w-full max-w-[560px] px-4 py-3">{children}</div>
);
