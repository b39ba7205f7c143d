import { useState } from 'react';
import { Specimen } from './Specimen.tsx';

export default function Fields() {
  const [isOn, setIsOn] = useState(true);
  return (
    <>
      <Specimen label="Toolbar" className="grid gap-2 sm:grid-cols-3">
        <input className="tlm-form-input input-sm" placeholder="Search tasks..." aria-label="Search" />
        <select className="tlm-form-input tlm-select input-sm" aria-label="Status">
          <option>All Status</option>
          <option>In Progress</option>
        </select>
        <input className="tlm-form-input input-sm is-filtering" defaultValue="Invoice" aria-label="A filter in force" />
      </Specimen>
      <Specimen label="Forms" className="grid items-start gap-3 sm:grid-cols-2">
        <label>
          <span className="input-label">
            Legal name <span className="required">*</span>
          </span>
          <input className="tlm-form-input" defaultValue="Northlight Studio LLC" />
        </label>
        <label>
          <span className="input-label">Invoice email</span>
          <input className="tlm-form-input" defaultValue="billing@northlight" aria-invalid="true" />
          <span className="tlm-hint is-error">The invoice email must be a valid email address.</span>
        </label>
        <label>
          <span className="input-label">Country</span>
          <select className="tlm-form-input tlm-select">
            <option>United States</option>
          </select>
        </label>
        <label>
          <span className="input-label">Acronym</span>
          <input className="tlm-form-input" defaultValue="NOR" disabled />
        </label>
        <label className="sm:col-span-2">
          <span className="input-label">Notes</span>
          <textarea className="tlm-form-input" rows={3} placeholder="What should the client know?" />
          <span className="tlm-hint">Shown on the invoice.</span>
        </label>
      </Specimen>
      <Specimen label="Choices" className="flex flex-wrap items-center gap-4">
        <label className="flex items-center gap-2">
          <input type="checkbox" className="tlm-checkbox" defaultChecked />
          Billable
        </label>
        <label className="flex items-center gap-2">
          <input
            type="checkbox"
            className="tlm-checkbox"
            ref={(box) => {
              if (box) box.indeterminate = true;
            }}
          />
          Mixed
        </label>
        <label className="flex items-center gap-2">
          <input type="radio" className="tlm-radio" name="period" defaultChecked />
          Weekly
        </label>
        <label className="flex items-center gap-2">
          <input type="radio" className="tlm-radio" name="period" />
          Monthly
        </label>
        <button
          type="button"
          role="switch"
          className="tlm-switch"
          aria-checked={isOn}
          aria-label="Job Board"
          onClick={() => setIsOn(!isOn)}
        />
      </Specimen>
      <Specimen label="In rows: text until it is used" className="tlm-card max-w-96 p-2">
        <input className="tlm-quiet-input" placeholder="Note" aria-label="Note" />
        <input className="tlm-quiet-input" defaultValue="Ask Sam about the ferry stops" aria-label="Note" />
      </Specimen>
    </>
  );
}
