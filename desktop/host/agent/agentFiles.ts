/** What the program writes for its agents, into any folder of a repository. It belongs to this machine and is never committed. */
export const AGENT_FILES = ['.claude/settings.json', '.mcp.json'] as const;
