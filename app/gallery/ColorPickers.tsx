/*
 * Shows the colour picker in its sizes and states, next to the swatches, all writing to one shared
 * colour.
 */
import { useState } from 'react';
import { ColorPicker } from '#ui/forms/ColorPicker.tsx';
import { ColorSwatches } from '#ui/forms/ColorSwatches.tsx';
import { Specimen } from './Specimen.tsx';

export default function ColorPickers() {
  // A change in any control updates the others, apart from the picker whose value is fixed at an
  // empty string; picking there still sets the shared colour.
  const [color, setColor] = useState('#009688');
  return (
    <>
      <Specimen label="Sizes, without a colour, disabled" className="flex items-center gap-3">
        <ColorPicker size="sm" value={color} onChange={setColor} />
        <ColorPicker value={color} onChange={setColor} />
        <ColorPicker size="lg" value={color} onChange={setColor} />
        <ColorPicker value="" onChange={setColor} />
        <ColorPicker value={color} onChange={setColor} disabled />
        <output className="text-12 text-ink-3">{color}</output>
      </Specimen>
      <Specimen label="All in view">
        <ColorSwatches label="Color of the boat" value={color} onChange={setColor} />
      </Specimen>
    </>
  );
}
