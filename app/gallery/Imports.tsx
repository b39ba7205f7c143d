import { useState } from 'react';
import ImportProjectsModal from '#components/imports/ImportProjectsModal.tsx';
import { ColumnMapper } from '#components/imports/mapper/ColumnMapper.tsx';
import { autoMatchColumns, findDuplicateTargets } from '#components/imports/mapper/columnMapping.ts';
import ToolImportModal from '#components/imports/ToolImportModal.tsx';
import { Specimen } from './Specimen.tsx';

/** How files become projects. The dialogs ask the server, so sign in first. */
export default function Imports() {
  const [open, setOpen] = useState<'csv' | 'tool'>();
  const close = () => setOpen(undefined);
  return (
    <>
      <Specimen label="Dialogs">
        <button type="button" className="tlm-btn btn-secondary" onClick={() => setOpen('csv')}>
          Import Projects
        </button>
        <button type="button" className="tlm-btn btn-secondary" onClick={() => setOpen('tool')}>
          Import from another tool
        </button>
        <ImportProjectsModal isOpen={open === 'csv'} onClose={close} onImportAsana={null} />
        <ToolImportModal isOpen={open === 'tool'} onClose={close} />
      </Specimen>
      <Mapper />
    </>
  );
}

const COLUMNS = [
  { key: '0', label: 'Started by', sample: 'Nora Quist' },
  { key: '1', label: 'Minutes', sample: '45' },
  { key: '2', label: '', sample: '2026-03-11' },
  { key: '3', label: 'Internal number', sample: '17' },
];
const FIELDS = ['person', 'duration', 'day'];
const GUESSED = autoMatchColumns(COLUMNS, FIELDS, { startedby: 'person', minutes: 'duration' });

function Mapper() {
  const [mapping, setMapping] = useState(GUESSED);
  return (
    <Specimen label="Columns and fields; one is locked">
      <ColumnMapper
        sourceColumns={COLUMNS}
        targetFields={FIELDS}
        targetHelp={{ duration: 'In minutes, or as 0:45.' }}
        requiredField="duration"
        mapping={mapping}
        autoMapping={GUESSED}
        duplicateTargets={findDuplicateTargets(mapping)}
        lockedKeys={new Set(['3'])}
        onChange={(key, field) => setMapping({ ...mapping, [key]: field })}
      />
    </Specimen>
  );
}
