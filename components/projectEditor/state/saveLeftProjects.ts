import { sendLeftText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { descriptionPlace, projectAt } from './ownChanges.ts';
import { saveFailed, saveProject } from './saveProject.ts';

/**
 * Saves what was changed of projects and did not get to the server. A description waits for its writer, except when they
 * sign out: they are asked about what is left then.
 */
export async function saveLeftProjects(store: AppStore, isLeaving: boolean): Promise<void> {
  if (!isLeaving) await saveFailed(store);
  const places = [...unsentTexts.now().keys()];
  await Promise.all(
    places.map(async (place) => {
      const projectId = projectAt(place);
      if (!projectId) return;
      if (isLeaving) await saveProject(store, projectId, { withDescription: true, isQuiet: true });
      else if (place !== descriptionPlace(projectId)) {
        await sendLeftText(place, async () => void (await saveProject(store, projectId, { isQuiet: true })));
      }
    }),
  );
}
