/** What a coding agent is told about its task. */
export interface TaskBrief {
  readonly taskId?: string;
  readonly title: string;
  /** HTML, as is `note`. */
  readonly detail?: string | null;
  readonly note?: string | null;
  readonly status?: string | null;
  readonly priority?: string | null;
  readonly branchName?: string | null;
  readonly dueDate?: string | null;
  readonly projectId?: string | null;
  readonly projectName?: string | null;
}

export interface AgentStart {
  readonly task: TaskBrief;
  readonly apiToken: string;
  /** The REST backend's address, with `/api`. */
  readonly apiUrl: string;
  readonly projectId?: string | null;
  /** "plan" changes no file. */
  readonly mode?: 'plan' | 'execute';
}

/** What an agent has committed and no remote has yet. */
export interface AgentCommits {
  readonly taskId: string;
  readonly taskTitle: string;
  readonly projectId: string;
  readonly branch: string;
  /** Names of the repositories that have them. */
  readonly repositories: readonly string[];
  /** The first line of the latest one. */
  readonly message: string;
  /** For whom the agent has worked. */
  readonly userId?: number;
  /** Whether the agent goes on. */
  readonly isAtWork: boolean;
  /** Whether to ask about them unprompted: the agent has ended well, or its branch was to be pushed while it worked. */
  readonly isDue: boolean;
  /** Whether they may be pushed; none when nobody has answered yet. */
  readonly mayPublish?: boolean;
}

export interface AgentStatus {
  readonly taskId: string;
  readonly status: 'running' | 'completed' | 'error' | 'stopped';
  readonly message: string;
  /** The task's title, when an agent has failed that was at work. Whoever starts one gets an answer. */
  readonly failedTask?: string;
}
