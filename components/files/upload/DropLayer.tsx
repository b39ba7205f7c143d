import { Upload } from 'lucide-react';
import type { DragEventHandler } from 'react';

interface DropLayerProps {
  readonly onLeave: () => void;
  readonly onDrop: DragEventHandler;
}

/** Covers the positioned element around it while files are dragged there. */
export function DropLayer({ onLeave, onDrop }: DropLayerProps) {
  return (
    <div
      role="presentation"
      className="absolute inset-0 z-20 grid place-items-center rounded-card bg-[#000000d4] text-white"
      onDragOver={(event) => event.preventDefault()}
      onDragLeave={onLeave}
      onPointerMove={onLeave} // there is none during a drag: this one had passed before the layer could see it leave
      onDrop={onDrop}
    >
      {/* Hears nothing, or a drag over it would count as one that leaves the layer. */}
      <div className="pointer-events-none flex size-[90%] items-center justify-center rounded-card border-2 border-dashed border-white text-14 font-medium">
        {/* Stays in view where the layer is higher than what can be seen of it. */}
        <span className="sticky inset-y-6 flex flex-wrap items-center justify-center gap-3">
          <Upload className="tlm-i tlm-i-24" />
          Drop files to upload
        </span>
      </div>
    </div>
  );
}
