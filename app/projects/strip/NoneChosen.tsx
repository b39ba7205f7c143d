import { FolderOpen } from 'lucide-react';

/** In place of a project's tasks while nobody can say whether there is the one that was asked for. */
export const NoneChosen = () => (
  <section className="tlm-empty">
    <FolderOpen className="tlm-i" />
    <strong>Choose a project above</strong>
    <p>Pick one from the strip to see its tasks.</p>
  </section>
);
