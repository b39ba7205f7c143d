import { FolderOpen } from 'lucide-react';

/** In place of the tasks of a project. */
export function NoProject() {
  return (
    <section className="tlm-empty">
      <FolderOpen className="tlm-i" />
      <strong>Choose a project above</strong>
      <p>Pick one from the strip to see its tasks.</p>
    </section>
  );
}
