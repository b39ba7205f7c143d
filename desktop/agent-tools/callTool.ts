/*
 * Checks an agent's arguments, runs the tool with them and wraps what comes back as text content.
 * Errors from the check and from the tool end in the same catch, so the returned promise carries
 * them as an answer marked isError.
 */
import type { AskWorkspace } from './askWorkspace.ts';
import { dropUnseen } from './dropUnseen.ts';
import type { Fields } from './fields.ts';
import type { Tool } from './taskTools.ts';

/** Uses a tool for an agent. What goes wrong is told to the agent, who can do something about it. */
export async function callTool(tool: Tool, given: Fields, ask: AskWorkspace) {
  try {
    const answer = await tool.use(readArguments(tool, given), ask);
    return answerOf(typeof answer === 'string' ? answer : JSON.stringify(answer));
  } catch (error) {
    return { ...answerOf(error instanceof Error ? error.message : String(error)), isError: true };
  }
}

const answerOf = (text: string) => ({ content: [{ type: 'text', text: dropUnseen(text) }] });

function readArguments({ needs, takes = {} }: Tool, given: Fields): Readonly<Record<string, string>> {
  const texts = Object.keys(needs).map((name) => {
    const text = String(given[name] ?? '');
    // Blank text counts as missing, but text that passes is kept untrimmed.
    if (!text.trim()) throw new Error(`${name} is missing`);
    return [name, text];
  });
  const numbers = Object.keys(takes).flatMap((name) => {
    const number = given[name] ?? undefined;
    if (number === undefined) return [];
    // Both 12 and "12" pass and become "12"; -1 and 1.5 are refused.
    if (!/^\d+$/.test(String(number))) throw new Error(`${name} is no whole number`);
    return [[name, String(number)]];
  });
  return Object.fromEntries([...texts, ...numbers]);
}
