import { useSyncExternalStore } from 'react';
import { isSameDescription } from '#core/lib/sameDescription.ts';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useOpenProject } from '../openProject.ts';
import { descriptionPlace } from './ownChanges.ts';
import { projectRecords } from './projectRecords.ts';

/** The description of the open project as it is being written. Who uses it is drawn again at each letter. */
export function useDescription() {
  const { projectId } = useOpenProject();
  const place = descriptionPlace(projectId);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => typedText.read(place)?.text);
  // Its `saved` comes a moment later than what is typed goes, and between them the former text would show.
  const stored = useSyncExternalStore(
    projectRecords.subscribe,
    () => projectRecords.of(projectId)?.project.description ?? '',
  );
  return {
    description: typed ?? stored,
    isUnsaved: typed !== undefined,
    // An empty text has a paragraph in the editor.
    type: (html: string) => typedText.type(place, isSameDescription(html, '') ? '' : html, stored),
  };
}
