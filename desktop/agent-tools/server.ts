import { answerMessage } from './answerMessage.ts';
import { askWorkspace } from './askWorkspace.ts';

// Gives a coding agent the tools for its task. The agent starts this program and talks to it over the standard streams,
// one message a line; nothing else may be written there.
const ask = askWorkspace(process.env.TALLOWMERE_API_URL, process.env.TALLOWMERE_API_TOKEN);

let begun = '';
process.stdin.setEncoding('utf8').on('data', (chunk: string) => {
  const lines = (begun + chunk).split('\n');
  begun = lines.pop()!;
  for (const line of lines) if (line.trim()) void answer(line);
});
process.stdout.on('error', () => process.exit()); // the agent has gone

async function answer(line: string): Promise<void> {
  const message = await answerMessage(line, ask);
  if (message) process.stdout.write(`${JSON.stringify(message)}\n`);
}
