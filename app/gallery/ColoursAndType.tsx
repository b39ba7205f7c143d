/*
 * Displays the design tokens: swatches for grounds, actions and tones, then samples of type sizes,
 * aligned figures and the wordmark. The swatches read CSS custom properties by name, so they
 * follow whatever values the current theme gives them.
 */
import { Specimen } from './Specimen.tsx';

const GROUNDS = ['canvas', 'surface', 'raised', 'well', 'fill', 'fill-strong', 'line', 'field'];
const ACTION = ['primary', 'primary-hover', 'primary-ink', 'primary-tint', 'primary-bright'];
/**
 * Each tone becomes three swatches, such as danger, danger-ink and danger-tint, twelve in all. The
 * grid has three or six columns so that a tone's three stay together in a row.
 */
const TONES = ['danger', 'success', 'warning', 'info'];

/**
 * The classes set the size; the last item is only a caption and the React key. It must be unique
 * and be kept in step with the class by hand.
 */
const SIZES = [
  ['text-28 font-semibold', 'One key figure', '28/36'],
  ['text-20 font-semibold', 'Page title', '20/28'],
  ['text-16 font-semibold', 'Dialog and section title', '16/24'],
  ['text-14 font-medium', 'Row title, field', '14/20'],
  ['text-13', 'Body: Łukasz Škoda and Zoë Đurić moved the meeting to Friday', '13/20'],
  ['text-12 text-ink-2', 'Table', '12/16'],
  ['text-11 text-ink-3', 'Meta', '11/16'],
] as const;

/**
 * Turns line into var(--tlm-line). A name with no such property leaves the box transparent and
 * raises no error, so a typing mistake shows as an empty frame.
 */
function Swatch({ name }: { readonly name: string }) {
  return (
    <div className="w-20">
      <div className="h-10 rounded-control border border-line" style={{ backgroundColor: `var(--tlm-${name})` }} />
      <span className="text-11 whitespace-nowrap text-ink-3">{name}</span>
    </div>
  );
}

export default function ColoursAndType() {
  return (
    <>
      <Specimen label="Ground and lines" className="flex flex-wrap gap-3">
        {GROUNDS.map((name) => (
          <Swatch key={name} name={name} />
        ))}
      </Specimen>
      <Specimen label="What can be done, or is chosen" className="flex flex-wrap gap-3">
        {ACTION.map((name) => (
          <Swatch key={name} name={name} />
        ))}
      </Specimen>
      <Specimen label="Tones: fill, ink, tint" className="grid w-fit grid-cols-3 gap-3 sm:grid-cols-6">
        {TONES.flatMap((tone) => [tone, `${tone}-ink`, `${tone}-tint`]).map((name) => (
          <Swatch key={name} name={name} />
        ))}
      </Specimen>
      <Specimen label="Type" className="flex flex-col gap-2">
        {SIZES.map(([className, sample, size]) => (
          <div key={size} className="flex items-baseline gap-4">
            <span className="w-10 shrink-0 text-11 text-ink-3">{size}</span>
            <span className={`min-w-0 ${className}`}>{sample}</span>
          </div>
        ))}
      </Specimen>
      <Specimen label="Figures of equal width, and the wordmark" className="flex flex-wrap items-end gap-10">
        <div className="tlm-num text-right text-14">
          <p>$1,111.11</p>
          <p>$28,940.50</p>
          <p className="font-medium">03:54:15</p>
          <p className="font-semibold">$412,083.25</p>
        </div>
        <span className="tlm-wordmark text-28">Tallowmere</span>
      </Specimen>
    </>
  );
}
