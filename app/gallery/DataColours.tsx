/*
 * Shows the colours that belong to data, not to the theme: priority marks and task statuses. Marks
 * get their colour from a class, while statuses have theirs computed from a hex value and the
 * current theme.
 */
import { Check, ChevronDown } from 'lucide-react';
import type { CSSProperties } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

/**
 * The second item completes the class name and can differ from the label: Critical uses
 * priority-mark-high, Overdue uses priority-mark-due.
 */
const PRIORITIES = [
  ['New', 'new'],
  ['Critical', 'high'],
  ['Urgent', 'urgent'],
  ['Regular', 'regular'],
  ['Active', 'active'],
  ['Low', 'low'],
  ['Hold', 'hold'],
  ['None', 'none'],
  ['Due today', 'due-today'],
  ['Overdue', 'due'],
] as const;

/**
 * In Progress is matched by name to get the check icon, so renaming it here alone would leave a
 * chevron on every status.
 */
const STATUSES = [
  ['TODO', '#32cd32'],
  ['In Progress', '#ffa500'],
  ['Need Info', '#ffa07a'],
  ['On Hold', '#ff6347'],
  ['Turned-In', '#00bfff'],
  ['Reviewed', '#1e90ff'],
] as const;

function tint(color: string, amount: number, isDark: boolean): CSSProperties {
  // The ground comes first because the ink is chosen against it.
  const ground = lightenColor(color, amount, isDark);
  // The cast is needed because CSSProperties doesn't know custom properties.
  return { '--tint': ground, '--tint-ink': readableInk(color, ground) } as CSSProperties;
}

export default function DataColours({ isDark }: SectionProps) {
  return (
    <>
      <Specimen label="Priorities" className="flex flex-wrap items-center gap-x-4 gap-y-2 text-12">
        {PRIORITIES.map(([label, mark]) => (
          <span key={mark} className="flex items-center gap-1.5">
            <i className={`priority-mark-${mark}`} />
            {label}
          </span>
        ))}
      </Specimen>
      <Specimen label="Statuses">
        {STATUSES.map(([name, color]) => (
          <button key={name} type="button" className="tlm-status" style={tint(color, 0.85, isDark)}>
            <span>{name}</span>
            {name === 'In Progress' ? <Check className="tlm-i tlm-i-14" /> : <ChevronDown className="tlm-i tlm-i-14" />}
          </button>
        ))}
      </Specimen>
    </>
  );
}
