/*
 * Lets people pick a tool and then choose the file exported from it. The choice and the file live
 * with the caller; what is picked decides the guide, the wording of the upload and the kinds of
 * file offered. The heading style and the skeleton shown during loading are kept here too, so that
 * both states look alike.
 */
import { ExternalLink } from 'lucide-react';
import type { ImportSource } from '#core/records/import.ts';
import { FileBox } from '../FileBox.tsx';
import { EXPORT_GUIDES } from './exportGuides.ts';

interface SourceStepProps {
  readonly sources: readonly ImportSource[];
  /**
   * Undefined until a tool is picked; no radio is checked then and no guide shows.
   */
  readonly source: ImportSource | undefined;
  readonly onSource: (id: ImportSource['id']) => void;
  readonly file: File | undefined;
  readonly onFile: (file: File) => void;
}

/**
 * By export_format. A format that isn't listed, or none at all, gives undefined, so no kind of
 * file is ruled out by accept. For xlsx the older .xls is offered too.
 */
const ACCEPTED: Readonly<Partial<Record<string, string>>> = { csv: '.csv', xlsx: '.xlsx,.xls' };

/**
 * Also used by the headings of the mapping step, so a change shows there as well.
 */
export const STEP_HEADING = 'text-11 font-semibold tracking-wider text-ink-3 uppercase';

/** Where the data comes from, and the file that it comes in. */
export function SourceStep({ sources, source, onSource, file, onFile }: SourceStepProps) {
  // Missing before a tool is picked, and for a source without one set format. The heading then
  // says “Upload file” and names four kinds instead.
  const format = source?.export_format;
  return (
    <>
      <h3 className={STEP_HEADING}>Pick a tool</h3>
      <div role="radiogroup" aria-label="Pick a tool" className="flex flex-wrap gap-2">
        {sources.map(({ id, display_name }) => (
          <label
            key={id}
            className="tlm-btn btn-secondary has-checked:border-primary-ink has-checked:bg-primary-tint has-checked:text-primary-ink has-focus-visible:outline-2 has-focus-visible:outline-offset-2 has-focus-visible:outline-primary-ink"
          >
            <input
              type="radio"
              name="source"
              className="sr-only"
              checked={id === source?.id}
              onChange={() => onSource(id)}
            />
            {display_name}
          </label>
        ))}
      </div>
      {source && <Guide id={String(source.id)} />}
      <h3 className={STEP_HEADING}>
        Upload {format ?? 'file'}
        {!format && <span className="normal-case"> (csv, tsv, xlsx, json)</span>}
      </h3>
      <FileBox
        label={format ? `Choose ${format}…` : 'Choose file…'}
        accept={ACCEPTED[format ?? '']}
        file={file}
        onChoose={onFile}
      />
    </>
  );
}

/** While the tools are loaded. */
export function SourceSkeleton() {
  // The widths double as keys, so they have to differ from one another.
  return (
    <div className="grid gap-3.5">
      <h3 className={STEP_HEADING}>Pick a tool</h3>
      <div className="flex gap-2">
        {[72, 108, 67, 85].map((width) => (
          <span key={width} className="tlm-skeleton h-8 rounded-control" style={{ width }} />
        ))}
      </div>
      <span className="tlm-skeleton h-52 rounded-control" />
    </div>
  );
}

/**
 * Renders nothing for a source that has no entry in EXPORT_GUIDES.
 */
function Guide({ id }: { readonly id: string }) {
  // Looks at own keys alone; an id such as “constructor” would otherwise find what every object
  // inherits and pass for a guide.
  const guide = Object.hasOwn(EXPORT_GUIDES, id) ? EXPORT_GUIDES[id] : undefined;
  if (!guide) return null;
  const { hint, address, notice } = guide;
  return (
    <div className="rounded-control bg-canvas px-4 py-3 text-12 text-ink-2">
      <p>{hint}</p>
      {address && (
        <a
          className="mt-1.5 inline-flex items-center gap-1 font-medium text-primary-ink hover:underline"
          href={address}
          target="_blank"
          rel="noopener noreferrer"
        >
          Export instructions <ExternalLink className="tlm-i tlm-i-12" />
        </a>
      )}
      {notice && <p className="mt-2.5 border-t border-line pt-2.5">{notice}</p>}
    </div>
  );
}
