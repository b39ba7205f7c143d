import type { ReactNode } from 'react';
import { FrameQuestions, useGuardedSteps } from '#ui/hooks/useGuardedSteps.ts';
import { EnhancedResourceCarousel } from '../files/viewer/EnhancedResourceCarousel.tsx';
import { viewerSteps } from '../files/viewer/viewerSteps.ts';
import { OpenProjectContext } from './openProject.ts';
import { isSameEntry } from './resources/storedEntry.ts';
import { type OpenProjectProps, useOpenProjectState } from './state/useOpenProjectState.ts';

interface Props extends OpenProjectProps {
  readonly children: ReactNode;
}

/** Loads a project and gives it to all that is drawn within: `useOpenProject`. Another project begins anew. */
export function OpenProjectProvider(props: Props) {
  return <OneProject key={props.projectId} {...props} />;
}

function OneProject({ children, ...props }: Props) {
  const { viewed, ...project } = useOpenProjectState(props);
  // Forms in the panes, such as that of a contract, ask before they go with the editor.
  const { questions, guard } = useGuardedSteps();
  const close = () => guard(project.close);
  const { resources, takeResources, saved } = project;
  const { entry: opened, setEntry } = viewed;
  const openIndex = opened ? resources.findIndex((entry) => isSameEntry(entry, opened)) : -1;
  const found = resources[openIndex];
  if (found && found !== opened) setEntry(found); // by which it is known when it changes once more
  const open = (index: number) => setEntry(resources[index]);
  return (
    <OpenProjectContext value={{ ...project, close }}>
      <FrameQuestions value={questions}>{children}</FrameQuestions>
      <EnhancedResourceCarousel
        files={resources}
        {...viewerSteps(openIndex, open, resources.length)}
        onResourceUpdate={(files) => takeResources(() => files)}
        project={saved?.project}
      />
    </OpenProjectContext>
  );
}
