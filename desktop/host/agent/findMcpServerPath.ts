import { existsSync } from 'node:fs';
import { join } from 'node:path';

const SERVER = 'claude-mcp/server.cjs';

/** The server that gives agents their task's tools: it comes with the program, or lies among our own repositories. */
export function findMcpServerPath(programFolder: string, gitBaseDir: string): string {
  const paths = [
    join(programFolder, SERVER),
    join(programFolder, '..', SERVER), // beside the archive of a packaged program
    join(gitBaseDir, 'tlmr-desktop', SERVER),
    join(gitBaseDir, 'tallowmere/tlmr-desktop', SERVER),
  ] as const;
  const found = paths.find((path) => existsSync(path));
  if (!found) console.error('[Claude] MCP server not found. Tried:', paths);
  return found ?? paths[0];
}
