/*
 * Runs the shared cases of testEdits against useEntryChanges, in a project with a single link. The
 * marks in server.has decide how that link looks: 'first' means featured, 'second' means sort
 * order 7, 'theirs' means a colleague's label. Probe hands the hook's current result out of the
 * React tree, and the cases change, reload and look at the entries through it.
 */
import { waitFor } from '@testing-library/react';
import { useLayoutEffect } from 'react';
import { expect, vi } from 'vitest';
import { updateProjectResource } from '#core/services/projectResources.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { testEdits } from '#testing/editCases.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { useOpenProject } from '../openProject.ts';
import { OpenProjectProvider } from '../OpenProjectProvider.tsx';
import { isStored } from './storedEntry.ts';
import { useEntryChanges } from './useEntryChanges.ts';

vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn() }));
// The hook's other request, updateProjectFileMeta, is not stubbed: the link's resource_type keeps
// isFile false, so it is not called.
vi.mock('#core/services/projectResources.ts', () => ({ updateProjectResource: vi.fn() }));

testEdits(async (server) => {
  // A function, because each answer must show what the server has at that moment.
  const link = () =>
    sampleResource({
      id: 1,
      resource_type: 'project_resource',
      label: server.has.has('theirs') ? 'By a colleague' : 'Staging',
      is_featured: server.has.has('first'),
      sort_order: server.has.has('second') ? 7 : 0,
    });
  vi.mocked(loadProjectTasks).mockImplementation(() =>
    server.load(() => ({ ...sampleProjectTasks(), project: sampleProject({ id: 'p1', resources: [link()] }) })),
  );
  // The two changes are told apart by their content: { sort_order: 7 } carries no is_featured and
  // so counts as 'second'.
  vi.mocked(updateProjectResource).mockImplementation((_, { is_featured }) =>
    server.save(is_featured ? 'first' : 'second', () => ({ resource: link() })),
  );
  let now: ReturnType<typeof useEntryChanges> & Pick<ReturnType<typeof useOpenProject>, 'reload'>;
  function Probe() {
    const { reload } = useOpenProject();
    const drawn = { ...useEntryChanges(), reload };
    // Without a dependency list this runs after each commit, so now holds what was last drawn. The
    // void keeps the assigned object from being returned as a cleanup.
    useLayoutEffect(() => void (now = drawn));
    return null;
  }
  renderInApp(
    <OpenProjectProvider projectId="p1" onClose={() => {}}>
      <Probe />
    </OpenProjectProvider>,
  );
  // The project loads asynchronously. A case that began earlier would map over no entries and send
  // nothing.
  await waitFor(() => expect(now.entries).toHaveLength(1));
  return {
    isInView(change) {
      const [entry] = now.entries;
      if (change === 'theirs') return entry?.label === 'By a colleague';
      return change === 'first' ? entry?.is_featured === true : entry?.sort_order === 7;
    },
    change(change) {
      const said = change === 'first' ? { is_featured: true } : { sort_order: 7 };
      return now.change(
        now.entries.filter(isStored).map((entry) => ({ entry, said })),
        'Not saved.',
      );
    },
    tell: () => now.reload(),
    load: () => now.reload(),
  };
});
