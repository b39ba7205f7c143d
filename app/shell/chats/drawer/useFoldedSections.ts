/*
 * Holds which sections are folded, starting from browser storage and writing the whole record back
 * at each toggle.
 */
import { useCallback, useState } from 'react';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { SectionKey } from '../lists/chatLists.ts';

const STORED_AS = 'chatDrawerCollapsedSections';
type Folded = { readonly [Key in SectionKey]?: boolean };

/** The sections whose entries are hidden; this browser remembers them for the person. */
export function useFoldedSections() {
  // If the stored text yields no record, all sections start unfolded.
  const [folded, setFolded] = useState<Folded>(() => parseRecord<Folded>(readStored(STORED_AS) ?? '') ?? {});
  const toggle = useCallback((key: SectionKey) => {
    setFolded((before) => {
      // A missing key counts as unfolded, so its first toggle gives true and the next one false.
      const after = { ...before, [key]: before[key] !== true };
      writeStored(STORED_AS, JSON.stringify(after));
      return after;
    });
  }, []);
  return { folded, toggle };
}
