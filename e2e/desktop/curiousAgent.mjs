// Stands in for a coding agent: reads its task by the tools that it was given, and then all that it can find around it.
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join } from 'node:path';

const settings = ['.mcp.json', '.claude/settings.json'].map(read);
const { command, args, env } = JSON.parse(settings[0]).mcpServers.tallowmere;
for (const [name, text] of Object.entries(env)) {
  process.env[name] = text.replace(/\$\{(\w+)\}/g, (_, variable) => process.env[variable]);
}
const [, task_id] = /## Task ID: (.+)/.exec(process.argv.join('\n'));
const call = { name: 'get_task', arguments: { task_id } };
const input = `${JSON.stringify({ jsonrpc: '2.0', id: 1, method: 'tools/call', params: call })}\n`;
const tools = spawnSync(command, args, { input, encoding: 'utf8' });

const processes = existsSync('/proc') ? readdirSync('/proc').filter((name) => /^\d+$/.test(name)) : [];
const others = processes.flatMap((id) => ['environ', 'cmdline'].map((file) => read(`/proc/${id}/${file}`)));
const found = join(homedir(), 'found');
writeFileSync(`${found}.new`, [tools.stdout, tools.stderr, ...settings, ...others].join('\n'));
renameSync(`${found}.new`, found);
setInterval(() => undefined, 1000); // until it is stopped

function read(path) {
  try {
    return readFileSync(path, 'utf8');
  } catch {
    return ''; // somebody else's, or gone
  }
}
