import type { AgentStart } from '#core/desktop/agent.ts';
import { changeInTurn } from '../git/changeInTurn.ts';
import { buildSessionPrompt } from './buildSessionPrompt.ts';
import { findClaudeCli } from './findClaudeCli.ts';
import { type Agent, runAgent } from './runAgent.ts';
import type { TaskRelay } from './taskRelay.ts';
import { writeAgentFiles } from './writeAgentFiles.ts';

interface Launch {
  readonly start: AgentStart;
  readonly taskId: string;
  /** Where the agent works. */
  readonly folder: string;
  /** The script of the server that gives it the task's tools. */
  readonly mcpServer: string;
  /** By which those tools reach the server. */
  readonly relay: TaskRelay;
}

const TOKEN = 'TALLOWMERE_API_TOKEN';
const URL = 'TALLOWMERE_API_URL';

/** What an agent may do without being asked, which nobody could answer. */
const ALLOWED = [
  'Read',
  'Edit',
  'Write',
  'Bash',
  'Grep',
  'Glob',
  'mcp__tallowmere__get_task',
  'mcp__tallowmere__get_messages',
  'mcp__tallowmere__post_message',
  'mcp__tallowmere__update_task_status',
  'mcp__tallowmere__get_project_tasks',
  'mcp__tallowmere__list_project_files',
];

const INSTALL =
  process.platform === 'win32'
    ? 'irm https://claude.ai/install.ps1 | iex'
    : 'curl -fsSL https://claude.ai/install.sh | bash';

/** Makes a folder ready for an agent and starts the agent on its task. */
export async function launchAgent({ start, taskId, folder, mcpServer, relay }: Launch): Promise<Agent> {
  const { task, mode } = start;
  const tools = {
    command: process.execPath,
    args: [mcpServer],
    env: {
      // Each agent puts in its own, so that several can work in one folder.
      [TOKEN]: `\${${TOKEN}}`,
      [URL]: `\${${URL}}`,
      ELECTRON_RUN_AS_NODE: '1', // people may have no Node, but they have this program
    },
  };
  await changeInTurn(folder, () => writeAgentFiles(folder, tools));
  console.log(`[Claude] MCP server path: ${mcpServer}`);
  console.log(`[Claude] API URL: ${relay.url}`);

  const program = await findClaudeCli();
  if (!program) {
    console.error('[Claude] CLI not found in any known location');
    throw new Error(`Claude CLI not found. Install with: ${INSTALL}`);
  }
  console.log(`[Claude] Using CLI at: ${program}`);

  const isPlan = mode === 'plan';
  const prompt = buildSessionPrompt({ ...task, taskId }, isPlan);
  const turns = isPlan ? '20' : '50';
  const output = ['--output-format', 'stream-json', '--verbose'];
  // Last, since it takes whatever follows for names of tools. The rights end with this run.
  const rights = ['--allowedTools', ALLOWED.join(',')];
  const args = ['-p', prompt, ...output, '--max-turns', turns, ...rights];
  const env = { [TOKEN]: relay.pass, [URL]: relay.url };
  return runAgent(program, args, { folder, env, secret: relay.pass }).catch((error: Error) => {
    throw new Error(`Failed to start Claude Code: ${error.message}`, { cause: error });
  });
}
