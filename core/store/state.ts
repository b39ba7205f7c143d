import type { Id } from '../lib/sameId.ts';
import type { RIGHT_DRAWER_IDS } from '../navigation/drawers.ts';
import type { Planner } from '../planning/planner.ts';
import type { LiveDeletion, LiveDirectMessage, LiveMessage, LiveReceipt } from '../realtime/events.ts';
import type { Notification, RoomId } from '../records/chat.ts';
import type { ChatEntry } from '../records/chatEntry.ts';
import type { Client } from '../records/client.ts';
import type { Company, CompanyFeature, CompanySettings } from '../records/company.ts';
import type { Contract, ContractUsage } from '../records/contract.ts';
import type { Invoice, InvoiceableItem, InvoicePayment, RecurringItem } from '../records/invoice.ts';
import type { CompanyUser, PendingInvite, UserData } from '../records/person.ts';
import type { Commitment } from '../records/planning.ts';
import type { Project, ProjectMember } from '../records/project.ts';
import type { SupportTicket } from '../records/supportTicket.ts';
import type { Tag } from '../records/tag.ts';
import type { StatusRow, Task, TaskBlocker, TaskUser } from '../records/task.ts';
import type { Timer } from '../records/timer.ts';
import type { TimesheetPayment } from '../records/timesheetPayment.ts';

/** A task as the lists hold it, with what only this page knows of it. */
export type ListedTask = Task & {
  /** The server has not confirmed yet that it exists. */
  readonly _optimistic?: boolean;
  /** It could not be created; `_errorMessage` says so. */
  readonly _error?: boolean;
  readonly _errorMessage?: string;
  /** The person has just taken it from the job board. */
  readonly _justClaimed?: boolean;
  /** Why it is on today's list. */
  readonly _todayReason?: string;
};

/** The open detail view: a panel of its own, or docked beside the chats drawer. */
export interface CurrentView {
  readonly type: 'task' | 'project' | 'invoice' | 'timer' | (string & {});
  readonly id: Id;
  readonly position: 'standalone' | 'attached';
  readonly data?: ViewData;
}

/** What the opener tells the view. A timer's view gets the entry of the chat list. */
export interface ViewData extends Partial<ChatEntry> {
  /** The chat room to show first. */
  readonly initialRoom?: RoomId;
  /** The drawer that it was opened from. */
  readonly origin?: 'activity' | 'timer' | 'today' | 'commitments' | 'chats';
}

/** The keys that the whole application knows. Others may be added at run time: `getItem` and `setItem` take any. */
export interface AppState {
  readonly userData: UserData | undefined;
  readonly isAuthenticated: boolean;
  /** How the last session of this page ended: by the person's wish, or by the server. */
  readonly sessionEnd: 'signed out' | 'expired' | undefined;
  /** Whose session it was. */
  readonly formerUserId: number | undefined;
  readonly my_companies: readonly Pick<Company, 'id' | 'name'>[];
  readonly selected_company: Company | undefined;
  readonly companySettings: CompanySettings;
  /** The optional features that are on. */
  readonly allowedFeatures: readonly CompanyFeature[];
  readonly company_users: readonly CompanyUser[];
  readonly pending_invites: readonly PendingInvite[];

  readonly dark: boolean;
  readonly presentationMode: 'off' | 'client' | 'worker';
  readonly openDrawer: (typeof RIGHT_DRAWER_IDS)[number] | undefined;
  readonly chatDrawerOpen: boolean;
  /** Pixels. */
  readonly chatDrawerWidth: number;
  readonly currentView: CurrentView | undefined;
  readonly viewStack: readonly CurrentView[];
  readonly lastOpenedChatType: string | undefined;
  readonly lastOpenedChatId: Id | undefined;
  readonly rememberedTaskPageURL: string;

  /** The tasks of the page in view. */
  readonly tasks: readonly ListedTask[];
  /** Which list they are, by the name that `useTaskPages` was given; none until one is loaded. */
  readonly tasksOf: string | undefined;
  /** Those in which somebody waits for the person. */
  readonly waitingTasks: readonly ListedTask[];
  /** Those that the person has finished lately, for the days on which they stand. */
  readonly finishedTasks: readonly ListedTask[];
  /** The records of tasks that are open in full, whether the page in view lists them or not. */
  readonly openTasks: readonly Task[];
  readonly taskUsers: readonly TaskUser[];
  readonly tags: readonly Tag[];
  readonly statusLists: readonly StatusRow[];
  /** Task id to whom it waits for. */
  readonly taskBlockers: Readonly<Record<string, TaskBlocker>>;
  /** Task id to how often it was planned for a day that passed. */
  readonly slipCounts: Readonly<Record<string, number>>;
  readonly jobBoardListedTaskIds: readonly string[];
  readonly editTaskId: string | undefined;
  readonly selectedTaskUserId: number | undefined;
  /** HTML. */
  readonly todayNote: string;
  /** The person's own open tasks, for the drawer with what today holds. */
  readonly todayTasks: readonly Task[];
  /** The person's days as they have planned them; none until they are loaded. */
  readonly planner: Planner | undefined;
  /** What the person has promised, and what was promised to them; none until it is loaded. */
  readonly openCommitments: readonly Commitment[] | undefined;
  /** Those that were kept or missed, the latest first, as far as they are loaded. */
  readonly resolvedCommitments: readonly Commitment[] | undefined;
  readonly commitmentsDueTodayCount: number;
  readonly commitmentPreFill: Partial<CommitmentPreFill> | undefined;

  /** The projects, people and settings of the workspace are on their way, as after each load of the page. */
  readonly isWorkspaceLoading: boolean;
  readonly projects: readonly Project[];
  /** Tells how long ago the open ones were loaded last, in milliseconds. */
  readonly projectsAge: (() => number) | undefined;
  readonly projectUsers: readonly ProjectMember[];
  readonly selectedProject: Project | undefined;
  readonly editProjectId: string | undefined;
  readonly clients: readonly Client[];
  /** Contract id to its live usage. */
  readonly contractUsage: Readonly<Record<string, ContractUsage>>;

  readonly timers: readonly Timer[];
  /** Until the timers of today and those that run are there; a person may have none. */
  readonly isTimersInitialLoading: boolean;
  /** The drawer has one that counts for today about to start, and shows that day. */
  readonly isTimerStarting: boolean;
  readonly payments: readonly TimesheetPayment[];

  readonly invoices: readonly Invoice[];
  readonly invoiceItems: readonly InvoiceableItem[];
  readonly invoicePayments: readonly InvoicePayment[];
  readonly recurringItems: readonly RecurringItem[];

  readonly chats: readonly ChatEntry[];
  readonly isChatsInitialLoading: boolean;
  readonly selectedDirectChatId: Id | undefined;
  /** The room that the open chat panel shows. Of several open panels, the last one to open or close counts. */
  readonly activeChatRoom: RoomId | undefined;
  /** A room that the open chat panel is asked to show. */
  readonly requestedChatRoom: RoomId | undefined;
  readonly unreadNumMessages: number;
  readonly myTickets: readonly SupportTicket[];
  readonly notifications: readonly Notification[];
  readonly unreadNotificationExist: boolean;

  // These signal what has just arrived. Several may arrive together: `useStoreEvent` tells them one by one.
  readonly newMessage: LiveMessage | undefined;
  readonly deletedMessage: LiveDeletion | undefined;
  readonly newDirectChatMessage: LiveDirectMessage | undefined;
  readonly deletedDirectChatMessage: LiveDeletion | undefined;
  readonly newReadReceipt: LiveReceipt | undefined;
  readonly lastSocketTaskUpdate: { readonly taskId: string; readonly timestamp: number } | undefined;
  /** A colleague has written a task, or the person was put on one: their own lists may lack it. */
  readonly newTask: { readonly taskId: string } | undefined;
  readonly changedContract: { readonly contract: Contract; readonly isDeleted: boolean } | undefined;
  /** Somebody asks for the key to a vault that the person can open. */
  readonly newVaultRequest: { readonly timestamp: number } | undefined;
}

/** What the form of a new commitment begins with. An empty one only gives it the focus. */
export interface CommitmentPreFill {
  readonly taskId: string;
  readonly taskName: string;
  readonly projectId?: string | null;
  readonly projectName?: string;
  readonly projectAcronym?: string | null;
  readonly projectColor?: string | null;
}

export const START_STATE: AppState = {
  userData: undefined,
  isAuthenticated: false,
  sessionEnd: undefined,
  formerUserId: undefined,
  my_companies: [],
  selected_company: undefined,
  companySettings: {},
  allowedFeatures: [],
  company_users: [],
  pending_invites: [],

  dark: false,
  presentationMode: 'off',
  openDrawer: undefined,
  chatDrawerOpen: false,
  chatDrawerWidth: 350,
  currentView: undefined,
  viewStack: [],
  lastOpenedChatType: undefined,
  lastOpenedChatId: undefined,
  rememberedTaskPageURL: '/my-tasks',

  tasks: [],
  waitingTasks: [],
  finishedTasks: [],
  tasksOf: undefined,
  openTasks: [],
  taskUsers: [],
  tags: [],
  statusLists: [],
  taskBlockers: {},
  slipCounts: {},
  jobBoardListedTaskIds: [],
  editTaskId: undefined,
  selectedTaskUserId: undefined,
  todayNote: '',
  todayTasks: [],
  planner: undefined,
  openCommitments: undefined,
  resolvedCommitments: undefined,
  commitmentsDueTodayCount: 0,
  commitmentPreFill: undefined,

  isWorkspaceLoading: false,
  projects: [],
  projectsAge: undefined,
  projectUsers: [],
  selectedProject: undefined,
  editProjectId: undefined,
  clients: [],
  contractUsage: {},

  timers: [],
  isTimersInitialLoading: true,
  isTimerStarting: false,
  payments: [],

  invoices: [],
  invoiceItems: [],
  invoicePayments: [],
  recurringItems: [],

  chats: [],
  isChatsInitialLoading: true,
  selectedDirectChatId: undefined,
  activeChatRoom: undefined,
  requestedChatRoom: undefined,
  unreadNumMessages: 0,
  myTickets: [],
  notifications: [],
  unreadNotificationExist: false,

  newMessage: undefined,
  deletedMessage: undefined,
  newDirectChatMessage: undefined,
  deletedDirectChatMessage: undefined,
  newReadReceipt: undefined,
  lastSocketTaskUpdate: undefined,
  newTask: undefined,
  changedContract: undefined,
  newVaultRequest: undefined,
};
