/**
 * What the program writes for its agents, into any folder of a repository. It belongs to this machine and is never
 * committed. Earlier versions wrote the first one, too, and what they wrote is still there.
 */
export const AGENT_FILES = ['.claude/settings.json', '.mcp.json'] as const;
