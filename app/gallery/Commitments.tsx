/*
 * Shows a commitment text with its links, and the field in which one is written. A button hands
 * the field a task to start from, and the field reports back when it has taken it.
 */
import { useState } from 'react';
import { CommitmentInput } from '#components/commitments/composer/CommitmentInput.tsx';
import { CommitmentText } from '#components/commitments/text/CommitmentText.tsx';
import { clients, people, projects } from '#testing/samples/agency.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Each link is a marker, a label in brackets and a target in parentheses. The marker tells the
 * kinds apart: @ person, : project, ; client, # task, ! time. Names and ids come from the samples,
 * so they match.
 */
const TEXT = `Walk @[${people[1]!.name}](${people[1]!.id}) through :[${projects[0]!.name}](${projects[0]!.id}) for ;[${clients[0]!.name}](${clients[0]!.id}), then #[Draw the twelve trail icons](t1) by ![friday2pm (Nov 13, 2:00 PM)](2026-11-13 14:00:00)`;

export default function Commitments({ isDark }: SectionProps) {
  // Cleared once applied, so a later click on the button is a fresh change from undefined.
  const [preFill, setPreFill] = useState<{ readonly taskId: string; readonly taskName: string }>();
  return (
    <SampleStore isDark={isDark}>
      <Specimen label="Links of a promise are chips; those of projects and tasks open them">
        <p className="w-[330px]">
          <CommitmentText description={TEXT} />
        </p>
      </Specimen>
      <Specimen label="What is written here stays after a reload" className="flex flex-col items-start gap-2">
        <div className="w-[326px]">
          <CommitmentInput
            place={`gallery ${isDark}`}
            showShortcutHint
            preFill={preFill}
            onPreFillApplied={() => setPreFill(undefined)}
          />
        </div>
        <button
          type="button"
          className="tlm-btn btn-secondary"
          onClick={() => setPreFill({ taskId: 't7', taskName: 'Cluster the pins' })}
        >
          About a task
        </button>
      </Specimen>
    </SampleStore>
  );
}
