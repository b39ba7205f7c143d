import { SafeHtml } from '#ui/html/SafeHtml.tsx';
import { useOpenProject } from '../openProject.ts';
import { ProjectCommitment } from './ProjectCommitment.tsx';
import { ProjectDescription } from './ProjectDescription.tsx';

/** What the project is about. Guests read it. */
export function DetailsPane() {
  const { saved, mayEdit } = useOpenProject();
  const description = saved?.project.description;
  return (
    <div className="flex min-h-full flex-col p-4 sm:px-6 sm:py-5">
      {mayEdit ? (
        <ProjectDescription />
      ) : description ? (
        <SafeHtml className="tlm-rich-text" html={description} />
      ) : (
        <p className="text-ink-3">This project has no description yet.</p>
      )}
      <ProjectCommitment />
    </div>
  );
}
