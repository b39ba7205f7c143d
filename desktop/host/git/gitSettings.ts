import type { Answers } from '../channels.ts';
import type { Settings } from '../settings.ts';
import { getDefaultRemote, getGitBaseDir, getProjectGitConfig } from './repositories.ts';

/** What the settings pages read and write. */
export function gitSettingsAnswers(settings: Settings) {
  return {
    'git-get-base-dir': () => ({ success: true, dir: getGitBaseDir(settings) }),
    'git-set-base-dir': (folder) => {
      settings.set('git.baseDir', folder);
      return { success: true };
    },
    'git-get-project-config': (projectId) => ({ success: true, config: getProjectGitConfig(settings, projectId) }),
    'git-set-project-config': (projectId, config) => {
      settings.set('git.projectConfigs', { ...settings.get('git.projectConfigs'), [projectId]: config });
      return { success: true };
    },
    'git-get-timer-stop-behavior': () => ({
      success: true,
      behavior: settings.get('git.timerStopBehavior') || 'prompt',
    }),
    'git-set-timer-stop-behavior': (behavior) => {
      settings.set('git.timerStopBehavior', behavior);
      return { success: true };
    },
    'git-get-default-remote': () => ({ success: true, remote: getDefaultRemote(settings) }),
    'git-set-default-remote': (remote) => {
      settings.set('git.defaultRemote', remote);
      return { success: true };
    },
  } satisfies Partial<Answers>;
}
