/*
 * Prepares a folder for agents in three steps: keep the files out of commits, allow the tools,
 * register the server that provides them. Both files are merged through changeJsonFile, so a
 * second run with the same server changes nothing.
 */
import { join } from 'node:path';
import { AGENT_FILES } from './agentFiles.ts';
import { changeJsonFile, UNREADABLE } from './changeJsonFile.ts';
import { keepOutOfCommits } from './keepOutOfCommits.ts';
import { isFields } from './parseFields.ts';

/** A program that gives the agent tools. */
export interface ToolServer {
  readonly command: string;
  readonly args: readonly string[];
  readonly env: Readonly<Record<string, string>>;
}

/**
 * The prefix `mcp__tallowmere__` contains the key under which the server is registered below;
 * renaming one without the other would leave these tools unallowed.
 */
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

/**
 * Taken by position, so the order in AGENT_FILES matters.
 */
const [SETTINGS, SERVERS] = AGENT_FILES;

/** Lets agents in a folder work and use our tools. All else that stands in their files stays. */
export async function writeAgentFiles(folder: string, tallowmere: ToolServer): Promise<void> {
  // Awaited before anything is written, so a failure here leaves both files untouched. The second
  // pattern covers the copies that changeJsonFile may put beside them.
  await keepOutOfCommits(
    folder,
    AGENT_FILES.flatMap((file) => [file, `${file}${UNREADABLE}*`]),
  );

  changeJsonFile(join(folder, SETTINGS), (settings) => {
    const permissions = isFields(settings.permissions) ? settings.permissions : {};
    const allow = Array.isArray(permissions.allow) ? permissions.allow : [];
    // Existing entries come first and duplicates fall away: `['WebFetch', 'Read']` keeps both in
    // place and gains the other eleven.
    return { ...settings, permissions: { ...permissions, allow: [...new Set([...allow, ...ALLOWED])] } };
  });
  console.log(`[Claude] Permissions written to: ${join(folder, SETTINGS)}`);

  changeJsonFile(join(folder, SERVERS), (settings) => {
    const servers = isFields(settings.mcpServers) ? settings.mcpServers : {};
    // Other servers stay, while an earlier `tallowmere` entry is replaced whole, so no old
    // arguments or variables linger.
    return { ...settings, mcpServers: { ...servers, tallowmere } };
  });
  console.log(`[Claude] MCP config written to: ${join(folder, SERVERS)}`);
}
