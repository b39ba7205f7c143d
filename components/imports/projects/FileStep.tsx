/*
 * Shows the step in which a CSV of projects is chosen, with a template to download and a reference
 * of its columns, both taken from `projectCsv.ts`. The chosen file is handed up through `onChoose`
 * and comes back as `file`; nothing is kept here. Where the caller passes `onImportAsana`, a
 * second way in for an Asana export stands below, which works apart from the CSV.
 */
import { Download, Upload } from 'lucide-react';
import { useRef } from 'react';
import { saveFile } from '#core/api/saveFile.ts';
import { FileChooser } from '#ui/forms/FileChooser.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { FileBox } from '../FileBox.tsx';
import { PROJECT_CSV_COLUMNS, PROJECT_CSV_TEMPLATE } from './projectCsv.ts';

export interface AsanaUpload {
  /** Takes the chosen export; null while there is no project to put its tasks into. Without it, none is asked for. */
  readonly onImportAsana?: ((files: readonly File[]) => void) | null;
  /**
   * Blocks the Asana button and puts a spinner in it. The CSV can still be chosen meanwhile.
   */
  readonly asanaLoading?: boolean;
}

interface FileStepProps extends AsanaUpload {
  /**
   * Undefined until one is chosen.
   */
  readonly file: File | undefined;
  readonly onChoose: (file: File) => void;
}

/**
 * Takes the place of any help that the `client` column has in `PROJECT_CSV_COLUMNS`.
 */
const CLIENT_HELP = 'Required (or fill in on the next screen). Exact-match an existing client or create new.';

/** What the file may say, and where it goes. */
export function FileStep({ file, onChoose, onImportAsana, asanaLoading = false }: FileStepProps) {
  // Columns without a `help` entry get a dash in the reference. The Asana part tests for undefined
  // alone, so null still shows it, with its button disabled.
  return (
    <>
      <p className="text-ink-2">
        Upload a CSV of projects to import. Each row creates one project, attached to a client (matched or created).
      </p>
      <button
        type="button"
        className="inline-flex items-center gap-1.5 self-start font-medium text-primary-ink hover:underline"
        onClick={saveTemplate}
      >
        <Download className="tlm-i tlm-i-14" />
        Download template CSV ({PROJECT_CSV_COLUMNS.length} columns)
      </button>
      <FileBox label="Click to choose a CSV file" accept=".csv,text/csv" file={file} onChoose={onChoose} />
      <section
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
        tabIndex={0}
        aria-label="Column reference"
        className="tlm-scrollbar max-h-52 min-h-26 overflow-y-auto rounded-control border border-line"
      >
        <table className="tlm-table w-full">
          <caption className="px-3 py-2 text-left font-medium text-ink">Column reference</caption>
          <tbody>
            {PROJECT_CSV_COLUMNS.map((column) => (
              <tr key={column.name}>
                <th scope="row" className="h-auto! py-1.5! align-top font-mono text-ink!">
                  {column.name}
                </th>
                <td className="py-1.5! text-ink-2">
                  {column.name === 'client' ? CLIENT_HELP : 'help' in column ? column.help : '—'}
                </td>
              </tr>
            ))}
          </tbody>
        </table>
      </section>
      {onImportAsana !== undefined && <AsanaChooser onImportAsana={onImportAsana} asanaLoading={asanaLoading} />}
    </>
  );
}

/**
 * Builds the file in the browser at the click, without a request for it.
 */
function saveTemplate(): void {
  const content = new Blob([PROJECT_CSV_TEMPLATE], { type: 'text/csv;charset=utf-8;' });
  saveFile(content, 'projects-import-template.csv');
}

/**
 * `Required` takes away undefined but leaves null, hence the `?.` on the call and the hint at the
 * end.
 */
function AsanaChooser({ onImportAsana, asanaLoading }: Required<AsanaUpload>) {
  // The button passes its click on to the file input through this ref. Both are rendered together,
  // so it is set by the time anybody can click.
  const chooser = useRef<HTMLInputElement>(null);
  // Names the input and the button alike.
  const label = 'Import tasks from an Asana JSON export';
  return (
    <div className="grid justify-items-start gap-2 border-t border-line pt-3.5">
      <p className="text-ink-2">Coming from Asana? Import a task export instead.</p>
      <FileChooser
        ref={chooser}
        label={label}
        accept=".json,application/json"
        onChoose={(files) => onImportAsana?.(files)}
      />
      <button
        type="button"
        className="tlm-btn btn-secondary"
        disabled={asanaLoading || !onImportAsana}
        aria-busy={asanaLoading}
        onClick={() => chooser.current!.click()}
      >
        {asanaLoading ? <Spinner /> : <Upload className="tlm-i" />}
        {label}
      </button>
      {!onImportAsana && <p className="text-12 text-ink-3">Choose a project first: its tasks go there.</p>}
    </div>
  );
}
