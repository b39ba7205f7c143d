/*
 * Turns one line of JSON-RPC into the object to send back, without writing anything itself. The
 * line is parsed and checked first, then its method picks the answer; a tool call goes on to
 * callTool, which reports a tool's failure inside a normal result. Protocol errors, such as an
 * unknown method or tool, become JSON-RPC errors instead.
 */
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { AskWorkspace } from './askWorkspace.ts';
import { callTool } from './callTool.ts';
import { type Fields, fieldsOf } from './fields.ts';
import { TASK_TOOLS, type Tool } from './taskTools.ts';

/** Those that begin with `initialize`, newest first: https://modelcontextprotocol.io/docs/learn/versioning */
const PROTOCOL_VERSIONS = ['2025-11-25', '2025-06-18', '2025-03-26', '2024-11-05'];

/** Answers a line of the Model Context Protocol, a JSON-RPC message; undefined when it wants no answer. */
export async function answerMessage(line: string, ask: AskWorkspace): Promise<object | undefined> {
  const message = parseRecord<Fields>(line);
  if (!message) return failure(null, -32700, 'Parse error');
  const { id, method } = message;
  if (typeof method !== 'string') return failure(id ?? null, -32600, 'Invalid request');
  // A message without an id is a notification and gets no answer, whatever its method. An id of
  // null does not count as missing.
  if (id === undefined) return undefined;

  const params = fieldsOf(message.params);
  switch (method) {
    case 'initialize': {
      // A version that is not in the list gets the newest one: 1999-01-01 is answered with
      // 2025-11-25.
      const protocolVersion =
        PROTOCOL_VERSIONS.find((version) => version === params.protocolVersion) ?? PROTOCOL_VERSIONS[0];
      const serverInfo = { name: 'tallowmere', version: '1.0.0' };
      return result(id, { protocolVersion, capabilities: { tools: {} }, serverInfo });
    }
    case 'ping':
      return result(id, {});
    case 'tools/list':
      return result(id, { tools: Object.entries(TASK_TOOLS).map(([name, tool]) => ({ name, ...describe(tool) })) });
    case 'tools/call': {
      const name = String(params.name);
      // An own key is required, because a plain lookup would also find inherited names such as
      // constructor.
      if (!Object.hasOwn(TASK_TOOLS, name)) return failure(id, -32602, `Unknown tool: ${name}`);
      return result(id, await callTool(TASK_TOOLS[name]!, fieldsOf(params.arguments), ask));
    }
    default:
      return failure(id, -32601, 'Method not found');
  }
}

function describe({ description, needs, takes = {} }: Tool) {
  const typed = (type: string, texts: Tool['needs']) =>
    Object.entries(texts).map(([name, text]) => [name, { type, description: text }]);
  // Needed arguments are strings and optional ones integers, the same split that readArguments
  // checks when the tool is used.
  const properties = Object.fromEntries([...typed('string', needs), ...typed('integer', takes)]);
  return { description, inputSchema: { type: 'object', properties, required: Object.keys(needs) } };
}

const result = (id: unknown, value: object) => ({ jsonrpc: '2.0', id, result: value });
const failure = (id: unknown, code: number, message: string) => ({ jsonrpc: '2.0', id, error: { code, message } });
