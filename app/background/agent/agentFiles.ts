/** What the program writes into a repository for its agents. It belongs to this machine and is never committed. */
export const AGENT_FILES = ['.claude/settings.json', '.mcp.json'] as const;
