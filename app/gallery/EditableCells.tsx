import { useState } from 'react';
import { Confidential } from '#components/presentation/Confidential.tsx';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { formatMoney } from '#core/lib/formatMoney.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { HarbourPicker } from './SearchPickers.tsx';
import { Specimen } from './Specimen.tsx';

const LINES = [
  { id: 1, work: 'Trail-finder map', harbour: 'Bergen', rate: 95, hours: 12.5 },
  { id: 2, work: 'Price list', harbour: 'Kiel', rate: 80, hours: 3 },
  { id: 3, work: '', harbour: '', rate: 95, hours: 0.25 },
] as const;

type Line = { readonly [Field in keyof (typeof LINES)[number]]: Field extends 'work' | 'harbour' ? string : number };

const ANSWER_MS = 600;

export default function EditableCells() {
  const [lines, setLines] = useState<readonly Line[]>(LINES);
  const saveIn = (id: number) => async (change: Partial<Line>) => {
    await new Promise((resolve) => setTimeout(resolve, ANSWER_MS));
    if (change.rate && change.rate > 100) return { message: 'At most $100.' };
    setLines((now) => now.map((line) => (line.id === id ? { ...line, ...change } : line)));
    return undefined;
  };
  return (
    <Specimen
      label="Edited in its place; Tab leads from cell to cell, rates over $100 are refused"
      className="tlm-card"
    >
      <table className="tlm-table w-full min-w-170 table-fixed">
        <thead>
          <tr>
            <th>Description</th>
            <th className="w-44">Harbour</th>
            <th className="is-num w-28">Rate</th>
            <th className="is-num w-28">Hours</th>
            <th className="is-num w-28">Amount</th>
          </tr>
        </thead>
        <tbody>
          {lines.map((line) => (
            <LineRow key={line.id} line={line} save={saveIn(line.id)} />
          ))}
        </tbody>
      </table>
    </Specimen>
  );
}

interface LineRowProps {
  readonly line: Line;
  readonly save: (change: Partial<Line>) => Promise<Refusal | undefined>;
}

function LineRow({ line: { work, harbour, rate, hours }, save }: LineRowProps) {
  const { hides } = usePresentationMode();
  return (
    <tr>
      <td>
        <EditableCell
          label="Description"
          value={work}
          text={work}
          content={<b className="font-medium text-ink">{work}</b>}
          placeholder="Describe the work"
          read={(text) => text.trim()}
          save={(next) => save({ work: next })}
        />
      </td>
      <td>
        <EditableCell
          label="Harbour"
          value={harbour}
          text={harbour}
          placeholder="Choose a harbour"
          read={(text) => text}
          save={(next) => save({ harbour: next })}
        >
          {(text, onText) => <HarbourPicker label="Harbour" chosen={text} onChoose={(next = '') => onText(next)} />}
        </EditableCell>
      </td>
      <td className="is-num">
        <Confidential isHidden={hides('clientRate')}>
          <EditableCell
            label="Rate"
            value={rate}
            text={formatMoney(rate)}
            content={<Money amount={rate} kind="clientRate" />}
            read={readAmount}
            findError={findMoneyError}
            save={(next) => save({ rate: next })}
          />
        </Confidential>
      </td>
      <td className="is-num">
        <EditableCell
          label="Hours"
          value={hours}
          text={String(hours)}
          read={(text) => (text.trim() ? Number(text) : undefined)}
          save={(next) => save({ hours: next })}
        />
      </td>
      <td className="font-medium">
        <Money amount={rate * hours} kind="clientRate" />
      </td>
    </tr>
  );
}
