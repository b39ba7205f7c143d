/*
 * Puts the settings page together, from the basic fields and tags down to the CSV export and the
 * deletion of the project. It keeps no state of its own: downloading and deleting are calls taken
 * from useOpenProject, and the rows share the layout of SettingLine, which hands each control the
 * id of its title for labelling.
 */
import { Download } from 'lucide-react';
import { useSelect } from '#core/store/useAppContext.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useOpenProject } from '../openProject.ts';
import { Pane } from '../Pane.tsx';
import { ProjectFields } from './ProjectFields.tsx';
import { ProjectTags } from './ProjectTags.tsx';
import { SettingLine } from './SettingLine.tsx';
import { StatusChoice } from './StatusChoice.tsx';

/** How the project is set up, and the way out of it. */
export function SettingsPane() {
  const { downloadCsv } = useOpenProject();
  return (
    <Pane
      title="Project Settings"
      text="Project-wide configuration. Affects how tasks are created and shown for this project."
    >
      <ProjectFields />
      <ProjectTags />
      <SettingLine title="Task statuses available in this project">
        {(titleId) => <StatusChoice aria-labelledby={titleId} />}
      </SettingLine>
      <SettingLine title="Export" text="Download this project's tasks as a CSV file.">
        {() => (
          <button type="button" className="tlm-btn btn-secondary" onClick={downloadCsv}>
            <Download className="tlm-i" />
            Download tasks as CSV
          </button>
        )}
      </SettingLine>
      <DangerZone />
    </Pane>
  );
}

/** Only who owns the project can delete it, not who works on it for another company. */
function DangerZone() {
  const { saved, isOwner, busy, deleteProject } = useOpenProject();
  const companyId = useSelect('userData', (me) => me?.companyUser.company_id);
  // Being isOwner is not enough: the person's company must also be the one that owns the project.
  // Nothing is drawn before the saved project is there, as its owner_company_id is needed for the
  // comparison.
  if (!isOwner || !saved || saved.project.owner_company_id !== companyId) return null;
  // Both deleting and updating disable the button, so no deletion starts while either is running.
  // Only deleting shows the spinner, because an update was not started from this button.
  return (
    <SettingLine
      title="Danger zone"
      text="Permanently delete this project. Tasks, contracts, and chat history go with it."
      isDanger
    >
      {() => (
        <button
          type="button"
          className="tlm-btn btn-danger"
          disabled={busy === 'deleting' || busy === 'updating'}
          onClick={deleteProject}
        >
          {busy === 'deleting' && <Spinner />}
          Delete project
        </button>
      )}
    </SettingLine>
  );
}
