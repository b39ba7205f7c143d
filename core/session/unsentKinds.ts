interface Kind {
  /**
   * Under which its texts are kept. In place of "<…>" stands an id or another part without blanks, in place of "<…words>"
   * any text. People have texts under these keys: what is kept there must still be found after an update.
   */
  readonly key: string;
  /** What people call it; by its "<field>" where it has one. */
  readonly name: string | Readonly<Record<string, string>>;
  /** It may hold markup; with the name of a field, only there. */
  readonly isFormatted?: true | string;
  /** Its record is there already, and takes it in: it is saved, all else is sent. */
  readonly isField?: true;
  /** It can only go where it belongs, in whichever of their companies the person works. All else waits until they are back. */
  readonly isOfAnyCompany?: true;
  /** Nobody has typed it: it stays whoever signs out or in, and waits until the person is back. */
  readonly waitsForPerson?: true;
}

/** Every kind of text in `unsentTexts`. Nothing else makes or reads a key. */
export const unsentKinds = {
  taskText: {
    key: 'task <task> <field>',
    name: {
      detail: 'description',
      title: 'title',
      note: 'note',
      estimate: 'estimate',
      fixed_price: 'fixed price',
      worker_fixed_payout: 'worker payout',
      external_task_url: 'external URL',
      branch: 'git branch',
    },
    isFormatted: 'detail',
    isField: true,
  },
  subtaskTitle: { key: 'task <task> new subtask', name: 'title of a subtask', isField: true },
  newSubtask: { key: 'task <task> subtask <id>', name: 'subtask', isField: true },
  newTask: { key: 'new task <task>', name: 'task' },
  movedEntries: { key: 'moved entries <task>', name: 'encrypted notes' },

  project: {
    key: 'project <project> <field>',
    name: {
      name: 'name',
      acronym: 'acronym',
      status: 'status',
      client: 'client',
      default_task_owner: 'default task owner',
      assigned: 'team',
      tags: 'tags',
      statusList: 'statuses',
      files: 'files',
      notifications: 'notifications',
      description: 'description',
    },
    isFormatted: 'description',
    isField: true,
  },
  rate: { key: 'rate <membership>', name: 'rate' },
  gitRepositories: { key: 'git repositories of project <project>', name: 'git repositories' },
  gitBaseDirectory: { key: 'git base directory', name: 'git base directory' },
  commitMessage: { key: 'commit message <project>', name: 'commit message' },

  invoiceText: {
    key: 'invoice <invoice> <field>',
    name: {
      note: "invoice's note",
      invoice_notes: "client's invoice notes",
      accounting_email: "client's accounting e-mail",
    },
    isField: true,
  },
  invoiceLine: { key: 'invoice <invoice> <mode> line <line>', name: 'line of an invoice', isField: true },
  /** Applied to an invoice, but not kept yet: taken back unless the person saves. */
  appliedPart: {
    key: 'applied part <part>',
    name: "part of a client's payment",
    isOfAnyCompany: true,
    waitsForPerson: true,
  },

  expenseNote: { key: 'expense <expense> note', name: 'note of an expense', isField: true },
  /** What a client is to read of it on an invoice. */
  expenseLine: { key: 'expense <expense> line', name: 'line for an expense' },
  financeQuestion: { key: 'finance question', name: 'question about finances' },

  /** As they are being edited; what they were made of is kept with them. */
  sequenceSteps: { key: 'steps of sequence <sequence>', name: 'steps of a follow-up sequence' },
  /** Of a sequence or of a form that brings leads in. */
  newName: { key: 'name of a new <thing words>', name: 'new name' },
  leadField: {
    key: 'lead <lead> <field>',
    name: {
      name: "lead's name",
      company_name: "lead's company",
      email: "lead's e-mail address",
      phone: "lead's phone number",
      source_detail: "lead's origin",
      website: "lead's website",
      city: "lead's city",
      timezone: "lead's time zone",
      ad_set: "lead's ad set",
      ad_creative: "lead's creative",
      notes: "lead's notes",
      next_activity: "lead's next activity",
      next_activity_at: "day of the lead's next activity",
      next_activity_time: "time of the lead's next activity",
    },
    isField: true,
  },
  /** What is typed beside a lead: in the log, as an answer, for a step, on a call. */
  leadWords: { key: 'words for lead <lead>, <place words>', name: 'note about a lead' },
  /** A message of a step as it was edited for one lead. */
  leadMessage: { key: 'message to lead <lead>, step <step>', name: 'message to a lead' },
  creative: {
    key: 'creative <creative words> <field>',
    name: { headline: 'headline of an ad', image_url: 'address of a picture' },
    isField: true,
  },
  /** The company's call aid as it is being edited; what it was made of is kept with it. */
  callAid: { key: 'call aid', name: 'call aid' },
  workspaceOffer: { key: 'workspace offer <client>', name: 'address for an invite' },
  clientRate: { key: 'client rate <membership>', name: 'rate' },

  timerNote: { key: 'note <timer>', name: "timer's note" },
  newTimer: { key: 'new timer <window>', name: "new timer's note" },
  stop: { key: 'stop <timer>', name: 'stop of a timer', waitsForPerson: true },
  /** Its task's changed files are still to be asked about. */
  endedTimer: { key: 'ended timer <timer>', name: 'changed files', waitsForPerson: true },
  promisedPush: { key: 'promised push <push>', name: 'push', waitsForPerson: true },

  todayNote: { key: 'today note', name: 'note for today', isFormatted: true },
  timeBlocks: { key: 'time blocks <date>', name: 'time blocks' },
  planEntry: { key: 'plan entry <id>', name: 'planned task' },
  dayCommitment: { key: 'commitment for <date>', name: 'commitment' },
  commitment: { key: 'commitment <id>, <place words>', name: 'commitment' },
  standup: { key: 'standup', name: 'standup' },

  assistantQuestion: { key: 'question to the assistant', name: 'question to the assistant' },
  assistantTicket: { key: 'ticket from the assistant', name: 'support ticket' },

  message: { key: 'chat <chat> <id> <room>', name: 'message', isOfAnyCompany: true },
  /** Earlier versions kept one for all rooms. */
  messageWithoutRoom: { key: 'chat <chat> <id>', name: 'message', isOfAnyCompany: true },
  sentMessage: { key: 'message <chat> <id> <message>', name: 'message', isFormatted: true, isOfAnyCompany: true },
  editedMessage: {
    key: 'edited message <chat> <message>',
    name: 'edited message',
    isFormatted: true,
    isOfAnyCompany: true,
  },
  /** Names of the files that a page has for the message of that place. */
  pendingFiles: { key: 'files of page <page> for <message words>', name: 'file', isOfAnyCompany: true },
  formattedMessage: {
    key: 'formatted chat <chat> <id> <room>',
    name: 'message',
    isFormatted: true,
    isOfAnyCompany: true,
  },
  sentFormattedMessage: {
    key: 'formatted chat <chat> <id> <room> sending <message>',
    name: 'message',
    isFormatted: true,
    isOfAnyCompany: true,
  },

  markdownFile: { key: 'markdown <file words>', name: 'file' },
  fileDescription: { key: 'description <file words>', name: 'description of a file' },
  form: { key: 'form <dialog words> #<id>', name: 'form' },
} as const satisfies Readonly<Record<string, Kind>>;

export type UnsentKind = keyof typeof unsentKinds;

/** One text for each part that a key leaves open. */
export type PartsOf<Name extends UnsentKind> = PartsIn<(typeof unsentKinds)[Name]['key']>;
type PartsIn<Key> = Key extends `${string}<${string}>${infer Rest}` ? readonly [string, ...PartsIn<Rest>] : readonly [];
type Given<All extends readonly string[]> = { readonly [At in keyof All]: string | number };

const PART = /<([^<>]+)>/g;
const kinds = new Map(Object.entries<Kind>(unsentKinds).map(([name, kind]) => [name, { ...kind, form: formOf(kind) }]));

function formOf({ key, name }: Kind): RegExp {
  const form = key.replace(PART, (_, part: string) => {
    if (part === 'field') return `(${Object.keys(name).join('|')})`;
    return part.endsWith(' words') ? '([^]+)' : '(\\S+)';
  });
  return new RegExp(`^${form}$`);
}

/** Where a text of that kind is kept. */
export function placeOf<Name extends UnsentKind>(kind: Name, ...parts: Given<PartsOf<Name>>): string {
  const rest = [...(parts as readonly (string | number)[])];
  return unsentKinds[kind].key.replace(PART, () => String(rest.shift()));
}

/** What stands in the open parts of a place's key, if it is of that kind. */
export function partsAt<Name extends UnsentKind>(kind: Name, place: string): PartsOf<Name> | undefined {
  return kinds.get(kind)!.form.exec(place)?.slice(1) as PartsOf<Name> | undefined;
}

/** What people have to know of a text that stands out of its place. */
export interface UnsentDescription {
  readonly name: string;
  readonly isFormatted: boolean;
  readonly isField: boolean;
  readonly isOfAnyCompany: boolean;
  readonly waitsForPerson: boolean;
  /** Ids of what it belongs to, among others. */
  readonly ids: readonly string[];
}

/** None for a place of no known kind. */
export function describePlace(place: string): UnsentDescription | undefined {
  for (const { form, name, isFormatted, isField = false, ...others } of kinds.values()) {
    const found = form.exec(place);
    if (!found) continue;
    const parts = found.slice(1);
    const field = parts.at(-1) ?? '';
    return {
      name: typeof name === 'string' ? name : name[field]!,
      isFormatted: isFormatted === true || isFormatted === field,
      isField,
      isOfAnyCompany: others.isOfAnyCompany === true,
      waitsForPerson: others.waitsForPerson === true,
      ids: parts.flatMap((part) => part.split(' ')),
    };
  }
  return undefined;
}
