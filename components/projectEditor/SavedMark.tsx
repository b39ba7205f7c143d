import { Check } from 'lucide-react';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { useOpenProject } from './openProject.ts';
import { projectSaves } from './state/saveProject.ts';

/** How long it shows, in milliseconds. */
const SHOWN_MS = 1500;

/** How long a save lasts before it is worth a word, in milliseconds. */
const SLOW_MS = 1000;

/** Says for a moment that what was changed is saved, and until then that it takes long. */
export function SavedMark() {
  const { projectId } = useOpenProject();
  const saves = useSyncExternalStore(projectSaves.subscribe, () => projectSaves.countOf(projectId));
  const isSaving = useSyncExternalStore(projectSaves.subscribe, () => projectSaves.isSaving(projectId));
  const [seen, setSeen] = useState(saves);
  const isShown = saves !== seen;
  useEffect(() => {
    if (!isShown) return undefined;
    const timer = setTimeout(() => setSeen(saves), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [isShown, saves]);
  return (
    <span role="status" className="pointer-events-none absolute inset-x-0 top-1 z-10 flex justify-center">
      {isSaving ? (
        <SlowSave />
      ) : (
        isShown && (
          <span className={MARK}>
            <Check className="tlm-i tlm-i-14" />
            Saved
          </span>
        )
      )}
    </span>
  );
}

function SlowSave() {
  const [isSlow, setIsSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsSlow(true), SLOW_MS);
    return () => clearTimeout(timer);
  }, []);
  return isSlow && <span className={MARK}>Saving…</span>;
}

const MARK =
  'flex items-center gap-1 rounded-control bg-primary-tint px-3 py-1 text-12 font-medium text-primary-ink shadow-pop';
