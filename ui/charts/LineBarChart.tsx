import { stripHtmlTags } from '#core/lib/html.ts';
import { cleanHtml } from '../html/cleanHtml.ts';
import { SafeHtml } from '../html/SafeHtml.tsx';
import { HoverTooltip } from '../overlay/HoverTooltip.tsx';

interface LineBarChartProps {
  readonly lineArray: readonly {
    /** CSS lengths. The right part is red, the left one in `color`. */
    readonly leftWidth: string;
    readonly rightWidth: string;
    readonly color: string;
    /** HTML of the tooltip, its lines separated by `<br>`. */
    readonly text: string;
  }[];
}

/** A row of bars in two parts, such as what is paid and what is not. */
export function LineBarChart({ lineArray }: LineBarChartProps) {
  if (lineArray.length === 0) return null;
  return (
    <div className="flex flex-wrap gap-[10px]">
      {lineArray.map(({ leftWidth, rightWidth, color, text }, at) => (
        <HoverTooltip key={at} text={text && <SafeHtml html={text} kind="plain" className="whitespace-normal" />}>
          <span
            role="img"
            aria-label={toPlainText(text)}
            className="flex h-[30px] overflow-hidden rounded-[3px] forced-color-adjust-none"
          >
            <span style={{ width: leftWidth, backgroundColor: color }} />
            <span className="bg-danger" style={{ width: rightWidth }} />
          </span>
        </HoverTooltip>
      ))}
    </div>
  );
}

function toPlainText(html: string): string {
  return stripHtmlTags(cleanHtml(html, 'plain').replaceAll('<br>', ', '));
}
