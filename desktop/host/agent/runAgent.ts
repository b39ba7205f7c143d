import { once } from 'node:events';
import { setTimeout as pause } from 'node:timers/promises';
import { endGroup } from '../programs/endGroup.ts';
import { shellEnvironment } from '../programs/shellEnvironment.ts';
import { startProgram } from '../programs/startProgram.ts';
import { hideSecret } from './hideSecret.ts';

export interface Agent {
  readonly startedAt: Date;
  /** The latest of what it printed. */
  lastOutput(): string;
  /** As much as is kept of one of its streams. */
  printed(stream: Stream): string;
  /** Ends it with all that it started, by force after so many milliseconds. */
  end(patienceMs?: number): void;
  /** Its exit code, or the signal that ended it, once all that it started has ended too. */
  readonly ended: Promise<number | NodeJS.Signals>;
}

type Stream = 'stdout' | 'stderr';

interface AgentOptions {
  readonly folder: string;
  readonly env: Readonly<Record<string, string>>;
  /** Never logged or told, even when the agent prints it. */
  readonly secret: string;
}

/** Pieces of output, as they came. */
const KEPT = 200;
const TOLD = 20;
/** Letters of each piece. */
const LOGGED = 200;
/** For what is still on its way when the agent has ended. Something that it left behind may hold its streams open. */
const LAST_OUTPUT_MS = 1000;

/** Starts an agent. Fails when its program cannot be started. */
export async function runAgent(
  program: string,
  args: readonly string[],
  { folder, env, secret }: AgentOptions,
): Promise<Agent> {
  const child = startProgram(program, args, { folder, env: { ...(await shellEnvironment()), ...env } });
  await once(child, 'spawn');
  const pid = child.pid!;
  console.log(`[Claude] Process spawned with PID: ${pid}`);

  const output: { readonly stream: Stream; readonly piece: string }[] = [];
  const keep = (stream: Stream) => {
    const hide = hideSecret(secret);
    child[stream].setEncoding('utf8').on('data', (printed: string) => {
      const piece = hide(printed);
      console.log(`[Claude] ${stream}: ${piece.slice(0, LOGGED)}`);
      if (output.push({ stream, piece }) > KEPT) output.shift();
    });
  };
  keep('stdout');
  keep('stderr');

  let ending: Promise<void> | undefined;
  const closed = once(child, 'close');
  const exited = once(child, 'exit') as Promise<[number | null, NodeJS.Signals | null]>;
  return {
    startedAt: new Date(),
    lastOutput: () =>
      output
        .slice(-TOLD)
        .map(({ stream, piece }) => (stream === 'stderr' ? `[stderr] ${piece}` : piece))
        .join(''),
    printed: (wanted) =>
      output
        .filter(({ stream }) => stream === wanted)
        .map(({ piece }) => piece)
        .join(''),
    end: (patienceMs) => void (ending = endGroup(pid, patienceMs)),
    ended: exited.then(async ([code, signal]) => {
      await (ending ?? endGroup(pid)); // what it started may outlive it
      await Promise.race([closed, pause(LAST_OUTPUT_MS)]);
      return code ?? signal!;
    }),
  };
}
