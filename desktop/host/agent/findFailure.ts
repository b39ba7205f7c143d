import { stripVTControlCharacters } from 'node:util';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { dropUnseen } from '../../agent-tools/dropUnseen.ts';

/** How an agent ended, and what it printed. */
export interface AgentEnd {
  /** Its exit code, or the signal that ended it. */
  readonly code: number | NodeJS.Signals;
  /** A line of JSON for each event; the last one sums up. */
  readonly stdout: string;
  readonly stderr: string;
}

/** The event that sums up. */
interface Summary {
  readonly type: 'result';
  readonly subtype: string;
  readonly is_error: boolean;
  readonly result: string;
  readonly errors: readonly string[];
}

/** Letters of what an agent says itself. */
const LONGEST = 300;

/** Why an agent has failed, in a sentence with its own last words; nothing when it did what it could. */
export function findFailure({ code, stdout, stderr }: AgentEnd): string | undefined {
  const events = linesOf(stdout).map((line) => parseRecord<Summary>(line));
  const summary = events.findLast((event) => event?.type === 'result');
  const isOutOfTurns = summary?.subtype === 'error_max_turns';
  const hasFailed = isOutOfTurns || summary?.is_error === true || String(summary?.subtype).startsWith('error');
  if (code === 0 && !hasFailed) return undefined;
  if (isOutOfTurns) return 'Claude Code session ended before the task was done: it has used up its turns';

  const said = hasFailed && (summary?.result || summary?.errors?.at(-1));
  const words = inOneLine(String(said || lastLine(stderr) || lastLine(stdout)));
  const status =
    code === 0 ? 'Claude Code session ended with an error' : `Claude Code session exited with code ${code}`;
  return words ? `${status}: ${words}` : status;
}

const linesOf = (text: string) => text.split(/\r?\n/).filter((line) => line.trim());

/** Unless it is an event, which says nothing to people. */
function lastLine(text: string): string {
  const line = linesOf(stripVTControlCharacters(text)).at(-1) ?? '';
  return line.startsWith('{') ? '' : line;
}

function inOneLine(text: string): string {
  const line = withoutDirectionMarks(dropUnseen(stripVTControlCharacters(text)))
    .replace(/\s+/g, ' ')
    .trim();
  return line.length > LONGEST ? `${line.slice(0, LONGEST).trimEnd()}…` : line;
}
