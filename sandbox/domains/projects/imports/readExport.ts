import { decodeText } from '#core/lib/decodeText.ts';
import { isWorkbook } from '#core/lib/isWorkbook.ts';
import { isRecord } from '#core/lib/parseRecord.ts';
import { readTable, type Table, toTable } from '#core/lib/readTable.ts';
import { readWorkbook } from '#core/lib/readWorkbook.ts';
import { Refusal } from '../../../call.ts';

/** A file that another tool has written, as a table of its tasks or projects. */
export interface Export extends Table {
  /** Of the file, without its ending. */
  readonly name: string;
  /** Whose it is, where that can be told. */
  readonly tool?: string;
  /** The project that all of it belongs to, where the file names one above its table. */
  readonly project?: string;
}

type Content = Omit<Export, 'name'>;

/** The columns by which the exports of some tools are recognised. */
const MARKS: Readonly<Record<string, readonly string[]>> = {
  Asana: ['Task ID', 'Section/Column'],
  Jira: ['Issue key', 'Summary'],
  Linear: ['Team', 'Title', 'Creator'],
  ClickUp: ['Task Name', 'List Name'],
};

export async function readExport(file: File): Promise<Export> {
  // Notion puts a number of its own behind it.
  const name = file.name.replace(/\.\w+$/, '').replace(/ [\da-f]{32}(?:_all)?$/, '');
  return { name, ...(await readContent(file)) };
}

async function readContent(file: File): Promise<Content> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  try {
    if (isWorkbook(bytes)) return readBoard(await readWorkbook(bytes));
    if (/^\s*[[{]/.test(decodeText(bytes.subarray(0, 100)))) return readJson(decodeText(bytes));
    const table = await readTable(file);
    const names = new Set(table.columns.map(({ label }) => label));
    const tool = Object.keys(MARKS).find((name) => MARKS[name]!.every((mark) => names.has(mark)));
    return { ...table, ...(tool && { tool }) };
  } catch (error) {
    throw new Refusal(422, `This file can't be read: ${(error as Error).message}`);
  }
}

/** A board has its name in the first cell. Each of its groups begins with a title and the names of the columns. */
function readBoard(sheet: readonly (readonly string[])[]): Content {
  const lines = sheet.filter((line) => line.some((text) => text.trim()));
  const names = lines.find((line) => line.filter(Boolean).length > 1);
  if (!names) return toTable(lines);
  const isHead = (line: readonly string[] | undefined) => line?.join() === names.join();
  const head = lines.indexOf(names);
  const rows = lines.slice(head + 1).filter((line, at, all) => !isHead(line) && !isHead(all[at + 1]));
  const project = head > 0 ? lines[0]!.find(Boolean) : undefined;
  return { ...toTable([names, ...rows]), ...(project && { project }) };
}

type Fields = Readonly<Record<string, unknown>>;

function readJson(text: string): Content {
  const content: unknown = JSON.parse(text);
  if (isRecord(content) && Array.isArray(content['cards'])) return readTrello(content);
  const list: unknown = isRecord(content) ? (content['data'] ?? Object.values(content).find(Array.isArray)) : content;
  const items = (Array.isArray(list) ? list : []).filter(isRecord);
  const isAsana = items.some((item) => 'gid' in item);
  return isAsana ? { tool: 'Asana', ...fromItems(items.map(asanaTask)) } : fromItems(items);
}

function readTrello(board: Fields): Content {
  const named = (list: unknown, field: string) =>
    new Map((Array.isArray(list) ? list : []).filter(isRecord).map((row) => [row['id'], textOf(row[field])]));
  const lists = named(board['lists'], 'name');
  const members = named(board['members'], 'fullName');
  const cards = (board['cards'] as readonly unknown[]).filter(isRecord).filter((card) => !card['closed']);
  const items = cards.map((card) => ({
    Title: card['name'],
    Description: card['desc'],
    List: lists.get(card['idList']),
    Due: card['due'],
    Members: [card['idMembers']].flat().flatMap((id) => members.get(id) ?? []),
    URL: card['shortUrl'],
  }));
  return { tool: 'Trello', project: textOf(board['name']), ...fromItems(items) };
}

function asanaTask(task: Fields): Fields {
  const nameOf = (value: unknown) => (isRecord(value) ? value['name'] : undefined);
  const [membership] = [task['memberships']].flat().filter(isRecord);
  const [project] = [task['projects']].flat();
  const assignee = isRecord(task['assignee']) ? task['assignee'] : {};
  return {
    Name: task['name'],
    Notes: task['notes'],
    Projects: nameOf(membership?.['project']) ?? nameOf(project),
    Section: nameOf(membership?.['section']),
    Status: task['completed'] ? 'Completed' : '',
    'Due Date': task['due_on'],
    Assignee: assignee['email'] ?? assignee['name'],
    URL: task['permalink_url'],
  };
}

/** Records as lines under the names of all their fields. */
function fromItems(items: readonly Fields[]): Table {
  const names = [...new Set(items.flatMap((item) => Object.keys(item)))];
  return toTable([names, ...items.map((item) => names.map((name) => textOf(item[name])))]);
}

function textOf(value: unknown): string {
  if (Array.isArray(value)) return value.map(textOf).filter(Boolean).join(', ');
  if (isRecord(value)) return textOf(value['email'] ?? value['name']);
  return value === null || value === undefined ? '' : String(value as string | number | boolean);
}
