import { realFolder } from './realFolder.ts';

/** An agent at work, whose repositories stay on its branch. */
interface AgentBranch {
  readonly taskTitle: string;
  readonly branch: string;
  readonly folders: readonly string[];
}

const agentBranches = new Set<AgentBranch>();

/** Keeps repositories on an agent's branch until the returned function is called. */
export function holdBranch({ folders, ...agent }: AgentBranch): () => void {
  const held = { ...agent, folders: folders.map(realFolder) };
  agentBranches.add(held);
  return () => void agentBranches.delete(held);
}

/** The title of the task that an agent works on in a repository, if it does. */
export const agentTaskIn = (folder: string) => agentsIn(folder)[0]?.taskTitle;

/** To be called in the repository's turn, before another branch is checked out there: fails while an agent needs its own. */
export function refuseUnderAgent(folder: string, branch: string): void {
  const agent = agentsIn(folder).find((one) => one.branch !== branch);
  if (!agent) return;
  throw new Error(`Claude is working on "${agent.taskTitle}" here, on the branch "${agent.branch}". Stop it first.`);
}

/** As `refuseUnderAgent`, before changed files are stashed or discarded there: nobody can tell which are the agent's. */
export function refuseAgentFiles(folder: string): void {
  const taskTitle = agentTaskIn(folder);
  if (taskTitle === undefined) return;
  throw new Error(`Claude is working on "${taskTitle}" here, and the changes may be its own. Stop it first.`);
}

function agentsIn(folder: string): readonly AgentBranch[] {
  const real = realFolder(folder);
  return [...agentBranches].filter(({ folders }) => folders.includes(real));
}
