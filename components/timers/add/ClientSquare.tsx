/*
 * Draws a small square with initials on the client's colour, hidden from screen readers because it
 * is mere decoration.
 */
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import { getNameReduction } from '#core/lib/names.ts';
import type { Project } from '#core/records/project.ts';

/** The initials of a project's client in its colour. */
export function ClientSquare({
  project,
}: {
  /**
   * The project's own name is needed for when the client's gives no initials; "?" comes last.
   */
  readonly project: Pick<Project, 'name' | 'client_name' | 'client_color'>;
}) {
  // With `||` an empty colour also falls back to the default.
  const color = project.client_color || DEFAULT_CLIENT_COLOR;
  return (
    <span
      aria-hidden="true"
      className="inline-flex size-5 flex-none items-center justify-center rounded-chip text-[9px] font-semibold"
      style={{ backgroundColor: color, color: getTextColor(color) }}
    >
      {getNameReduction(project.client_name) || getNameReduction(project.name) || '?'}
    </span>
  );
}
