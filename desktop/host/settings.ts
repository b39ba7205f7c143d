import { join } from 'node:path';
import type { ProjectGitConfig, TimerStopBehavior } from '#core/desktop/git.ts';
import type { AgentWork } from './agent/agentCommits.ts';
import { openSettingsFile, type SettingsFile } from './settingsFile.ts';

/** What is kept from one run to the next. */
export interface SettingsValues {
  'git.baseDir': string;
  /** By project id. */
  'git.projectConfigs': Readonly<Record<string, ProjectGitConfig>>;
  /** Names of the repositories of a project without a list of its own. */
  'git.globalRepos': readonly string[];
  'git.defaultRemote': string;
  'git.timerStopBehavior': TimerStopBehavior;
  'claude.enabled': boolean;
  /** What agents have done that may still be unpublished. */
  'claude.commits': readonly AgentWork[];
  machineInstallId: string;
}

export type Settings = SettingsFile<SettingsValues>;

export function openSettings(userData: string): Settings {
  return openSettingsFile<SettingsValues>(join(userData, 'config.json'));
}
