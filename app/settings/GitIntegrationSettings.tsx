/*
 * Reads three settings from the desktop program, then shows a card for the machine as a whole, one
 * for a single project and one for the AI assistant. In an ordinary browser it shows only where to
 * set this up. The settings are read once when the page is mounted and handed down as props; this
 * component does not update them afterwards.
 */
import { useEffect, useState } from 'react';
import { readFromDesktop } from '#components/git/readFromDesktop.ts';
import { AgentSwitch } from '#components/git/settings/AgentSwitch.tsx';
import { GitSettingsProjectPicker } from '#components/git/settings/GitSettingsProjectPicker.tsx';
import { GlobalGitSettings } from '#components/git/settings/GlobalGitSettings.tsx';
import { ProjectGitForm } from '#components/git/settings/ProjectGitForm.tsx';
import { SetUpInDesktop } from '#components/git/settings/SetUpInDesktop.tsx';
import { TimerStopChoice } from '#components/git/settings/TimerStopChoice.tsx';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { SettingsCard } from '#ui/SettingsCard.tsx';

/**
 * The third part is optional: without it, note is undefined and React renders nothing in its
 * place.
 */
const PATHS = [
  ['Absolute:', '/Users/you/Sites/tallowmere/tallowmere-api'],
  ['Home relative:', '~/Sites/tallowmere/tallowmere-api'],
  ['Base relative:', 'tallowmere/tallowmere-api', '(uses base directory)'],
] as const;

/**
 * The three reads start together, not one after another. Each call is optional, since a browser
 * has no bridge and a bridge may lack one of the methods.
 */
async function readSettings() {
  const bridge = desktopBridge();
  const [folder, stop, agent] = await Promise.all([
    readFromDesktop(() => bridge?.gitGetBaseDir?.(), 'Failed to load base dir:'),
    readFromDesktop(() => bridge?.gitGetTimerStopBehavior?.(), 'Failed to load timer stop behavior:'),
    readFromDesktop(() => bridge?.claudeGetEnabled?.(), 'Failed to load Claude enabled setting:'),
  ]);
  // A setting for which nothing was read gets its default: no folder, "prompt" and switched off.
  return {
    baseDirectory: folder?.dir || '',
    behavior: stop?.behavior || 'prompt',
    isAgentEnabled: agent?.enabled ?? false,
  };
}

/** The repositories of projects on this machine, and what becomes of changed files when a timer stops. */
export default function GitIntegrationSettings() {
  const [stored, setStored] = useState<Awaited<ReturnType<typeof readSettings>>>();
  // Empty until a project is chosen, and the form is left out so long. The form has the id as its
  // key, so another project gets a new form and not the fields of the last one.
  const [projectId, setProjectId] = useState('');
  // "void" keeps the promise from being returned, as React accepts only a cleanup function from an
  // effect.
  useEffect(() => void readSettings().then(setStored), []);

  // Stands after the hooks, which React needs in the same order in each render.
  if (!desktopBridge()) return <SetUpInDesktop />;
  if (!stored) return <p className="text-ink-3">Loading...</p>;
  return (
    <>
      <SettingsCard
        title="Global Settings (Default)"
        text="Where your code lies on this computer, and what happens to changed files when a timer stops."
      >
        <GlobalGitSettings baseDirectory={stored.baseDirectory}>
          <TimerStopChoice behavior={stored.behavior} />
        </GlobalGitSettings>
      </SettingsCard>
      <SettingsCard
        title="Project-Specific Settings"
        text="Say where a project's code lies. Its timers can then switch to the task's branch and commit your changes."
      >
        <p className="input-label">Select Project</p>
        <GitSettingsProjectPicker value={projectId} onChange={setProjectId} />
        {projectId && (
          <div className="mt-6">
            <ProjectGitForm key={projectId} projectId={projectId} branchesOf="repository">
              <p className="mb-1 font-medium">Path format:</p>
              {PATHS.map(([kind, example, note]) => (
                <p key={kind}>
                  {kind} <code className="wrap-anywhere">{example}</code> {note}
                </p>
              ))}
            </ProjectGitForm>
          </div>
        )}
      </SettingsCard>
      <SettingsCard title="AI Assistant">
        <AgentSwitch isEnabled={stored.isAgentEnabled} />
      </SettingsCard>
    </>
  );
}
