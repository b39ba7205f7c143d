import { constants, copyFileSync, existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { type Fields, fieldsOf } from '../../agent-tools/fields.ts';
import { replaceFile } from '../replaceFile.ts';
import { AGENT_FILES } from './agentFiles.ts';
import { keepOutOfCommits } from './keepOutOfCommits.ts';
import { refuseLinksOut } from './refuseLinksOut.ts';

/** A program that gives the agent tools. */
export interface ToolServer {
  readonly command: string;
  readonly args: readonly string[];
  readonly env: Readonly<Record<string, string>>;
}

const [, SERVERS] = AGENT_FILES;

/** Ends the name of a copy, before the time at which it was made. */
const UNREADABLE = '.unreadable-';

/** Lets agents in a folder use our tools. All else that stands in their file stays. */
export async function writeAgentFiles(folder: string, tallowmere: ToolServer): Promise<void> {
  await refuseLinksOut(folder, [SERVERS]);
  await keepOutOfCommits(folder, [SERVERS, `${SERVERS}.new-*`, `${SERVERS}${UNREADABLE}*`]);
  changeJsonFile(join(folder, SERVERS), (settings) => ({
    ...settings,
    mcpServers: { ...fieldsOf(settings.mcpServers), tallowmere },
  }));
  console.log(`[Claude] MCP config written to: ${join(folder, SERVERS)}`);
}

/**
 * Changes the fields of a JSON file, or begins it. One that is no JSON record is begun anew, and what it held is kept
 * beside it. Nothing is written when nothing changes.
 */
function changeJsonFile(file: string, change: (fields: Fields) => Fields): void {
  const text = existsSync(file) ? readFileSync(file, 'utf8') : '';
  const fields = parseRecord<Fields>(text);
  if (!fields && text.trim()) copyFileSync(file, `${file}${UNREADABLE}${Date.now()}`, constants.COPYFILE_EXCL);
  const changed = change(fields ?? {});
  if (!isDeepStrictEqual(changed, fields)) replaceFile(file, `${JSON.stringify(changed, undefined, 2)}\n`);
}
