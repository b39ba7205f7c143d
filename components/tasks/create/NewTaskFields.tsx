import { ChevronDown } from 'lucide-react';
import type { ClipboardEvent, RefObject } from 'react';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useHasJobBoard } from '#core/tasks/useHasJobBoard.ts';
import { ConfirmDialog } from '#ui/dialogs/ConfirmDialog.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { DayInput } from '#ui/forms/DayInput.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import { chooseFile, type ListedFile } from '../../files/upload/chosenFile.ts';
import { describeLost } from '../../files/upload/describeLost.ts';
import { pastedPictures } from '../../files/upload/pastedPictures.ts';
import type { SetFiles } from '../../files/upload/useUploads.ts';
import { JoinFirst } from '../../projects/JoinFirst.tsx';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { ProjectSelectMenu } from '../../projects/ProjectSelectMenu.tsx';
import { PriorityPicker } from '../controls/PriorityPicker.tsx';
import { TaskDetailsFields } from '../details/TaskDetailsFields.tsx';
import { useTaskContracts } from '../details/useTaskContracts.ts';
import { useAssignable } from '../people/useAssignable.ts';
import { describeOutsider, isOutside } from '../people/useMayAssign.ts';
import { StatusSelect } from '../status/StatusSelect.tsx';
import { TaskTitleMentionsInput } from '../title/TaskTitleMentionsInput.tsx';
import { takeOutPick } from '../title/titleMarkup.ts';
import { useTitleProject } from '../title/useTitleProject.ts';
import { NewTaskFiles } from './NewTaskFiles.tsx';
import type { NewTaskForm } from './newTaskForm.ts';
import { NewTaskPeople } from './NewTaskPeople.tsx';
import { NewTaskTags } from './NewTaskTags.tsx';
import { useOfferedTags } from './useOfferedTags.ts';

interface NewTaskFieldsProps {
  readonly form: NewTaskForm;
  readonly change: (changes: Partial<NewTaskForm>) => void;
  readonly files: readonly ListedFile[];
  readonly setFiles: SetFiles;
  /** Names of files that an earlier page could not store in time. */
  readonly lost: readonly string[];
  readonly titleField: RefObject<HTMLElement | null>;
}

/** All that a new task can be given. */
export function NewTaskFields({ form, change, files, setFiles, lost, titleField }: NewTaskFieldsProps) {
  const project = useSelect('projects', (all) => all.find(({ id }) => sameId(id, form.project_id)));
  const chooseProject = (id: string, others: Partial<NewTaskForm> = {}) =>
    change({ ...others, project_id: id, ...(!sameId(id, form.project_id) && { project_contract_id: null }) });
  const assign = (id: number) => change({ assigned: [...new Set([...form.assigned, id])] });

  const contracts = useTaskContracts(form.project_id);

  return (
    <>
      <ProjectField project={project} onChoose={({ id }) => chooseProject(id)} />
      {lost.length > 0 && <p className="-mb-2 text-12 text-danger-ink">{describeLost(lost)}</p>}
      <TitleLine {...{ form, change, project, files, setFiles, chooseProject, assign, titleField }} />
      <div className="grid grid-cols-[1fr_168px] gap-3">
        <TextArea
          rows={2}
          placeholder="Note"
          aria-label="Note"
          value={form.note}
          onChange={({ target }) => change({ note: target.value })}
        />
        <DayInput
          placeholder="Due Date"
          aria-label="Due Date"
          value={form.due_date}
          onChange={(due_date) => change({ due_date })}
        />
      </div>
      <StatusField status={form.status} project={project} onChoose={(status) => change({ status })} />
      <TaskDetailsFields
        taskData={{ ...form, owner: form.owner ?? project?.default_task_owner ?? null }}
        setTaskData={change}
        files={files}
        setFiles={setFiles}
        projectContracts={contracts}
        onAddNewUser={assign}
      />
    </>
  );
}

const useOpenProjects = () => useSelect('projects', (all) => all.filter(({ status }) => status === 'open'));

interface ProjectFieldProps {
  readonly project: Project | undefined;
  readonly onChoose: (project: Project) => void;
}

function ProjectField({ project, onChoose }: ProjectFieldProps) {
  const open = useOpenProjects();
  const color = project?.client_color || DEFAULT_CLIENT_COLOR;
  return (
    <div>
      <FormField name="project_id" label="Project" value={project?.id}>
        {(control) => (
          <DropdownButton
            {...control}
            className="flex h-10 w-full items-center gap-2.5 rounded-control px-3.5 text-left text-14 font-semibold aria-invalid:ring-2 aria-invalid:ring-danger"
            style={{ backgroundColor: color, color: getTextColor(color) }}
            isSticky
            panelLabel="Projects"
            panelClassName=""
            panel={(close) => (
              <ProjectSelectMenu
                projects={open}
                selectedProjectId={project?.id ?? null}
                onSelect={(chosen) => {
                  close();
                  onChoose(chosen);
                }}
                onClose={close}
              />
            )}
          >
            {project ? (
              <ProjectBadge project={project} size="lg" showName className="bg-[#00000033]!" />
            ) : (
              'Select Project'
            )}
            <ChevronDown className="tlm-i ml-auto" />
          </DropdownButton>
        )}
      </FormField>
      <JoinFirst />
    </div>
  );
}

interface TitleLineProps extends Omit<NewTaskFieldsProps, 'lost'> {
  readonly project: Project | undefined;
  readonly chooseProject: (id: string, others?: Partial<NewTaskForm>) => void;
  readonly assign: (id: number) => void;
}

function TitleLine({ form, change, files, setFiles, project, chooseProject, assign, titleField }: TitleLineProps) {
  const { title, assigned } = form;
  const tags = useOfferedTags(project);
  const { assignableUsers, isGrouped, mentionUsers } = useAssignable(project?.users, assigned);
  const typing = useTitleProject(title, {
    projects: useOpenProjects(),
    project,
    onType: (text, choice) =>
      choice ? chooseProject(choice.project?.id ?? '', { title: text }) : change({ title: text }),
  });

  const withoutToken = (id: Id, display: string) => takeOutPick(title, id, display);
  const mayAdd = (person: Pick<CompanyUser, 'id' | 'name'>) => {
    if (!project?.users.length) return false;
    if (!isOutside(project, person.id)) return true;
    void openDialog((close) => (
      <ConfirmDialog title="Not Assignable!" cancelLabel="Ok" close={close}>
        {describeOutsider(person, project)}
      </ConfirmDialog>
    ));
    return false;
  };
  const onPaste = (event: ClipboardEvent) => {
    const images = pastedPictures(event.clipboardData);
    if (images.length === 0) return;
    event.preventDefault();
    setFiles((now) => [...now, ...images.map(chooseFile)]);
  };

  return (
    <FormField
      name="title"
      label="Task Title"
      value={form.title}
      hint="Select project using ':' mention people using '@', select priority using '!' select tag using '['"
    >
      {(control) => (
        <div className="flex min-h-12 items-center gap-2.5 rounded-control border border-dashed border-field px-3.5 py-1.5 has-[[aria-invalid=true]]:border-danger">
          <PriorityPicker priority={form.priority} onPick={(priority) => change({ priority })} />
          <div className="min-w-0 flex-1">
            <TaskTitleMentionsInput
              {...control}
              {...typing}
              ref={titleField}
              className="w-full text-14 font-semibold"
              placeholder="Please write title..."
              value={form.title}
              users={mentionUsers}
              tags={tags}
              onPaste={onPaste}
              onAddUser={(id, display) => {
                change({ title: withoutToken(id, display) });
                assign(id);
              }}
              onAddPriority={(id, display) => change({ title: withoutToken(id, display), priority: id })}
              onAddTag={(id, display) =>
                change({ title: withoutToken(id, display), tags: [...new Set([...form.tags, id])] })
              }
              onProject={(id, display) => chooseProject(id, { title: withoutToken(id, display) })}
            />
            <NewTaskTags
              tags={tags.filter(({ id }) => form.tags.includes(id))}
              onRemove={(id) => change({ tags: form.tags.filter((one) => one !== id) })}
            />
          </div>
          <NewTaskFiles files={files} setFiles={setFiles} />
          <NewTaskPeople
            {...{ assignableUsers, isGrouped, assigned, mayAdd }}
            onChange={(next) => change({ assigned: next })}
          />
        </div>
      )}
    </FormField>
  );
}

interface StatusFieldProps {
  readonly status: string;
  readonly project: Project | undefined;
  readonly onChoose: (status: string) => void;
}

function StatusField({ status, project, onChoose }: StatusFieldProps) {
  const hasJobBoard = useHasJobBoard();
  return (
    <div className="grid grid-cols-2 items-center gap-3">
      <StatusSelect status={status} project={project} onChange={onChoose} />
      {hasJobBoard && (
        <label className="flex h-10 items-center gap-2">
          <Checkbox
            checked={status === 'available'}
            onChange={({ target }) => onChoose(target.checked ? 'available' : '')}
          />
          📌 List on Job Board
        </label>
      )}
    </div>
  );
}
