import type { FieldSource, ImportPreview, ParsedRow } from '#core/records/import.ts';
import type { Export } from './readExport.ts';
import { readSpokenDay } from './readSpokenDay.ts';

/** Under which names tools write what fills a field, the surest first; in small letters and without blanks. */
type Names = Readonly<Record<string, readonly string[]>>;

const PROJECT = ['projects', 'listname', 'project', 'projectname', 'board'];
const CLIENT = ['client', 'clientname', 'customer', 'company', 'account', 'foldername', 'spacename', 'workspace'];

const TASK_NAMES: Names = {
  title: ['taskname', 'title', 'summary', 'task', 'name', 'item'],
  source_project_name: PROJECT,
  source_client_name: CLIENT,
  status: ['status', 'section/column', 'section', 'list'],
  priority: ['priority'],
  due_date: ['duedate', 'due', 'deadline', 'date'],
  assignee_emails: ['assigneeemail', 'assignees', 'assignee', 'person', 'people', 'assign', 'members', 'owner'],
  detail: ['description', 'taskcontent', 'notes', 'details'],
  external_task_url: ['url', 'taskurl', 'link'],
};

const CLIENT_NAMES: Names = {
  client_email: ['clientemail', 'email'],
  client_phone: ['clientphone', 'phone'],
  client_representative: ['representative', 'contact'],
  client_url: ['clienturl', 'website'],
  client_address1: ['address', 'address1', 'street'],
  client_address2: ['address2'],
  client_city: ['city', 'town'],
  client_state: ['state'],
  client_zip: ['zip', 'zipcode', 'postcode'],
  client_tax_id: ['taxid', 'vat'],
  client_rate: ['clientrate'],
  project_rate: ['projectrate', 'hourlyrate', 'rate'],
  project_url: ['projecturl'],
  project_acronym: ['acronym', 'projectacronym'],
};

/** A line of the file, by the keys of its columns. */
type Cells = Readonly<Record<string, string>>;

/** A field with where it comes from. */
interface Filler extends FieldSource {
  readonly of: (cells: Cells) => string;
}

/** What can be made of an export: its projects, and its tasks where they say to which project they belong. */
export function previewExport(file: Export, toolName: string): ImportPreview {
  const lines = file.rows.map((cells): Cells =>
    Object.fromEntries(file.columns.map(({ key }, at) => [key, cells[at]?.trim() ?? ''])),
  );
  const { source_project_name: _, ...others } = TASK_NAMES;
  const ofTask = file.project
    ? [constant('Name of the board', 'source_project_name', file.project), ...fillersFor(others, file)]
    : fillersFor(TASK_NAMES, file);
  const hasTasks = ['title', 'source_project_name'].every((field) => find(field, ofTask));
  const ofProject = projectFillers(file, hasTasks ? find('source_project_name', ofTask) : undefined);

  const projectOf = find('project_name', ofProject)?.of ?? (() => '');
  const groups = new Map<string, Cells[]>();
  for (const [at, line] of lines.entries()) {
    if (projectOf(line) === '') continue;
    const key = hasTasks ? nameOf(line, ofProject) : String(at); // without tasks, each line is a project
    groups.set(key, [...(groups.get(key) ?? []), line]);
  }
  const assignee = find('assignee_emails', ofTask);
  const titleOf = find('title', ofTask)?.of ?? (() => '');
  return {
    display_name: file.tool ?? toolName,
    rows: [...groups.values()].map((group) => ({
      ...fill(group[0]!, ofProject),
      // Stays as it is when somebody gives the project another name, so that its tasks find it.
      source_name: nameOf(group[0]!, ofProject),
      assignees: [...new Set(group.flatMap((line) => assignee?.of(line).match(/[^\s,;<>[\]]+@[^\s,;<>[\]]+/g) ?? []))],
      _raw: group[0]!,
    })),
    tasks: hasTasks ? lines.filter(titleOf).map((line) => ({ ...fill(line, ofTask), _raw: line })) : [],
    source_columns: file.columns,
    field_map: ofProject.map(toFieldSource),
    task_field_map: hasTasks ? ofTask.map(toFieldSource) : [],
    diagnostics: [],
  };
}

function projectFillers(file: Export, taskProject: Filler | undefined): readonly Filler[] {
  const named = fillersFor({ client_name: CLIENT, project_name: [...PROJECT, 'name', 'title'], ...CLIENT_NAMES }, file);
  const project = taskProject ? { ...taskProject, target: 'project_name' } : find('project_name', named);
  const others = named.filter(({ target }) => !['client_name', 'project_name'].includes(target));
  if (!project) return others;
  // Nothing can be imported without a client, and most tools have none.
  const known = find('client_name', named);
  const client = known
    ? { ...known, of: (cells: Cells) => known.of(cells) || project.of(cells) }
    : { ...project, source: 'Client (named like the project)', target: 'client_name' };
  return [client, project, ...others];
}

const constant = (source: string, target: string, text: string): Filler => ({
  source,
  target,
  sample: text,
  of: () => text,
});

const find = (field: string, fillers: readonly Filler[]) => fillers.find(({ target }) => target === field);

const toFieldSource = ({ source, target, sample }: Filler): FieldSource => ({ source, target, sample: sample ?? null });

/** The first column that has one of a field's names, surest name first. Each column fills one field. */
function fillersFor(names: Names, { columns }: Export): Filler[] {
  const free = new Map(columns.toReversed().map((column) => [column.label.toLowerCase().replace(/\s/g, ''), column]));
  return Object.entries(names).flatMap(([target, known]) => {
    const name = known.find((each) => free.has(each));
    if (name === undefined) return [];
    const { key, label, sample = null } = free.get(name)!;
    free.delete(name);
    return { source: label, target, sample, of: (cells: Cells) => cells[key]! };
  });
}

function fill(line: Cells, fillers: readonly Filler[]): ParsedRow {
  const fields = fillers.map(({ target, of }): [string, string | null] => {
    const text = of(line);
    return [target, (target === 'due_date' ? readSpokenDay(text) : text) || null];
  });
  return Object.fromEntries(fields);
}

/** Tells the projects of a file apart: two clients may have one of the same name. */
const nameOf = (line: Cells, fillers: readonly Filler[]) =>
  sourceName(find('client_name', fillers)?.of(line), find('project_name', fillers)?.of(line));

export const sourceName = (client: unknown, project: unknown) => JSON.stringify([client || project, project]);
