import type { CSSProperties } from 'react';
import { readableInk } from '#core/lib/colors.ts';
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
    /** Stand on the parts, where they fit. */
    readonly leftText?: string;
    readonly rightText?: string;
    /** HTML of the tooltip, its lines separated by `<br>`. */
    readonly text: string;
  }[];
}

/** A row of bars in two parts, such as what is paid and what is not. */
export function LineBarChart({ lineArray }: LineBarChartProps) {
  if (lineArray.length === 0) return null;
  return (
    <div className="flex flex-wrap gap-[10px]">
      {lineArray.map(({ leftWidth, rightWidth, color, leftText, rightText, text }, at) => (
        <HoverTooltip key={at} text={text && <SafeHtml html={text} kind="plain" className="whitespace-normal" />}>
          <span
            role="img"
            aria-label={toPlainText(text)}
            className="flex h-[30px] overflow-hidden rounded-[3px] forced-color-adjust-none"
          >
            <Part
              text={leftText}
              style={{ width: leftWidth, backgroundColor: color, color: readableInk('white', color) }}
            />
            <Part text={rightText} style={{ width: rightWidth }} className="bg-danger text-white" />
          </span>
        </HoverTooltip>
      ))}
    </div>
  );
}

interface PartProps {
  readonly text: string | undefined;
  readonly style: CSSProperties;
  readonly className?: string;
}

/** A text that doesn't fit goes into a second line, which is out of view. */
function Part({ text, style, className = '' }: PartProps) {
  return (
    <span
      style={style}
      className={`flex flex-wrap overflow-hidden before:h-full before:w-0 before:content-[''] ${className}`}
    >
      {text && <span className="px-2 font-num text-11 leading-[30px] font-medium whitespace-nowrap">{text}</span>}
    </span>
  );
}

function toPlainText(html: string): string {
  return stripHtmlTags(cleanHtml(html, 'plain').replaceAll('<br>', ', '));
}
