import { GitBranch } from 'lucide-react';
import { useEffect, useState } from 'react';
import { readFromDesktop } from '#components/git/readFromDesktop.ts';
import { GlobalGitSettings } from '#components/git/settings/GlobalGitSettings.tsx';
import { ProjectGitForm } from '#components/git/settings/ProjectGitForm.tsx';
import { SetUpInDesktop } from '#components/git/settings/SetUpInDesktop.tsx';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { distinctName } from '#core/projects/distinctName.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';

const readBaseDirectory = async () =>
  (await readFromDesktop(() => desktopBridge()?.gitGetBaseDir?.(), 'Failed to load base dir:'))?.dir || '';

/** The repositories of projects on this machine, in short. */
export default function GitIntegrationPage() {
  const [baseDirectory, setBaseDirectory] = useState<string>();
  useEffect(() => void readBaseDirectory().then(setBaseDirectory), []);
  return (
    <main className="tlm-main @container">
      <h1 className="mb-4 flex items-center gap-3 text-20 font-semibold">
        <GitBranch className="tlm-i tlm-i-20 text-ink-3" />
        Git Integration Settings
      </h1>
      <div className="flex max-w-[1096px] flex-col gap-4 tlm-card-fields">
        {!desktopBridge() ? (
          <SetUpInDesktop />
        ) : baseDirectory === undefined ? (
          <p className="text-ink-3">Loading...</p>
        ) : (
          <Panels baseDirectory={baseDirectory} />
        )}
      </div>
    </main>
  );
}

function Panels({ baseDirectory }: { readonly baseDirectory: string }) {
  const { projects } = useAppContext().state;
  const [projectId, setProjectId] = useState('');
  return (
    <>
      <SettingsCard title="Global Settings (Default)">
        <GlobalGitSettings baseDirectory={baseDirectory} />
      </SettingsCard>
      <SettingsCard title="Per-Project Configuration">
        <InputLabel htmlFor="git_project" value="Select Project" />
        <SelectInput id="git_project" value={projectId} onChange={(event) => setProjectId(event.target.value)}>
          <option value="">-- Select a project --</option>
          {projects.map((project) => (
            <option key={project.id} value={project.id}>
              {distinctName(project, projects)}
            </option>
          ))}
        </SelectInput>
        {projectId && (
          <div className="mt-6">
            <ProjectGitForm key={projectId} projectId={projectId} branchesOf="project">
              <strong className="font-medium">Path format:</strong> Use ~ for the home directory, as in{' '}
              <code className="wrap-anywhere">~/Sites/tallowmere/tallowmere-react</code>, or write absolute paths.
            </ProjectGitForm>
          </div>
        )}
      </SettingsCard>
    </>
  );
}
