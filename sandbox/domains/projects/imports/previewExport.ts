import { dayReader } from '#core/lib/dayReader.ts';
import { importSourceName } from '#core/lib/importSourceName.ts';
import type { FieldSource, ImportPreview, ParsedRow } from '#core/records/import.ts';
import { dayIn } from '../../../zones.ts';
import type { Export } from './readExport.ts';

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

/**
 * What can be made of an export: its projects, and its tasks where they say to which project they belong. An instant falls
 * on the day that the clocks of the zone show.
 */
export function previewExport(file: Export, toolName: string, zone: string): ImportPreview {
  const display_name = file.tool ?? toolName;
  const lines = file.rows
    .filter((cells) => cells.some((cell) => cell.trim()))
    .map((cells): Cells => Object.fromEntries(file.columns.map(({ key }, at) => [key, cells[at]?.trim() ?? ''])));
  if (lines.length === 0) return { ...NOTHING, display_name, diagnostics: file.columns.length > 0 ? [NO_LINES] : [] };
  const { source_project_name: _, ...others } = TASK_NAMES;
  const named = file.project
    ? [constant('Name of the board', 'source_project_name', file.project), ...fillersFor(others, file)]
    : fillersFor(TASK_NAMES, file);
  const ofTask = named.map((filler) => (filler.target === 'due_date' ? withDays(filler, lines, zone) : filler));
  const ofProject = projectFillers(file, ofTask);
  const isOfFile = find('project_name', ofProject)!.source === OF_FILE;
  const { rows, tasks } = (isOfFile ? passOn : readLines)(lines, ofProject, ofTask);
  return {
    display_name,
    rows,
    tasks,
    source_columns: file.columns,
    field_map: ofProject.map(toFieldSource),
    task_field_map: tasks.length > 0 ? ofTask.map(toFieldSource) : [],
    diagnostics: [],
  };
}

type Read = Pick<ImportPreview, 'rows' | 'tasks'>;

const NOTHING = { rows: [], tasks: [], source_columns: [], field_map: [], task_field_map: [] };
const NO_LINES = 'The file names its columns, but there are no lines below them.';

function readLines(lines: readonly Cells[], ofProject: readonly Filler[], ofTask: readonly Filler[]): Read {
  const projectOf = find('project_name', ofProject)!.of;
  const title = find('title', ofTask);
  const keys = lines.map((line) => nameOf(line, ofProject));
  // A list of projects names hardly any twice, a list of tasks has several of one project.
  const hasTasks = find('source_project_name', ofTask) && (title || new Set(keys).size <= keys.length / 2);
  const groups = new Map<string, Cells[]>();
  for (const [at, line] of lines.entries()) {
    if (projectOf(line) === '') continue;
    const key = hasTasks ? keys[at]! : String(at);
    groups.set(key, [...(groups.get(key) ?? []), line]);
  }
  const assignee = find('assignee_emails', ofTask);
  return {
    rows: [...groups.values()].map((group) => ({
      ...fill(group[0]!, ofProject),
      // Stays as it is when somebody gives the project another name, so that its tasks find it.
      source_name: nameOf(group[0]!, ofProject),
      assignees: [...new Set(group.flatMap((line) => addressesIn(assignee?.of(line))))],
      _raw: group[0]!,
    })),
    tasks: hasTasks
      ? lines.filter((line) => title?.of(line) !== '').map((line) => ({ ...fill(line, ofTask), _raw: line }))
      : [],
  };
}

/** No column is known to name the projects: each line may be one, or a task, and somebody pairs the columns. */
function passOn(lines: readonly Cells[], ofProject: readonly Filler[], ofTask: readonly Filler[]): Read {
  const assignee = find('assignee_emails', ofTask);
  return {
    rows: lines.map((cells, line) => ({
      ...fill(cells, ofProject),
      assignees: addressesIn(assignee?.of(cells)),
      line,
      _raw: cells,
    })),
    tasks: lines.map((cells, line) => ({ ...fill(cells, ofTask), line, _raw: cells })),
  };
}

const addressesIn = (text = '') => text.match(/(?<![^\s,;<>[\]])[^\s,;<>[\]]+@[^\s,;<>[\]]+/g) ?? [];

/** Gives the days of a column, and what can't be read as it stands there. */
function withDays({ of, ...filler }: Filler, lines: readonly Cells[], zone: string): Filler {
  const read = dayReader(lines.map(of), (instant) => dayIn(zone, instant));
  return { ...filler, of: (cells) => read(of(cells)) ?? of(cells) };
}

/** Of one that stands in no column of its own. */
const OF_FILE = 'Name of the file';
/** What only tasks have, as a rule: beside them, a "Name" is that of a task. */
const TASK_MARKS = ['status', 'priority', 'due_date', 'assignee_emails'];

function projectFillers(file: Export, ofTask: readonly Filler[]): readonly Filler[] {
  const isOfTasks = !find('source_client_name', ofTask) && TASK_MARKS.some((field) => find(field, ofTask));
  const names = isOfTasks ? PROJECT : [...PROJECT, 'name', 'title'];
  const named = fillersFor({ client_name: CLIENT, project_name: names, ...CLIENT_NAMES }, file);
  const ofBoard = find('source_project_name', ofTask);
  const project = ofBoard ? { ...ofBoard, target: 'project_name' } : find('project_name', named);
  // Nothing can be imported without a client, and most tools have none.
  const known = find('client_name', named);
  const client = known
    ? { ...known, of: (cells: Cells) => known.of(cells) || (project?.of(cells) ?? '') }
    : { ...(project ?? NO_CELLS), source: 'Client (named like the project)', target: 'client_name' };
  const others = named.filter(({ target }) => !['client_name', 'project_name'].includes(target));
  return [client, project ?? constant(OF_FILE, 'project_name', file.name), ...others];
}

const NO_CELLS = { sample: null, of: () => '' };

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
  return Object.fromEntries(fillers.map(({ target, of }) => [target, of(line) || null]));
}

/** Tells the projects of a file apart: two clients may have one of the same name. */
const nameOf = (line: Cells, fillers: readonly Filler[]) =>
  importSourceName(find('client_name', fillers)?.of(line), find('project_name', fillers)?.of(line));
