import { Palette } from 'lucide-react';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { ThemePicker } from '#ui/ThemePicker.tsx';
import type { SetupDialogProps } from '../setupDialogs.ts';
import { CardDialog } from './CardDialog.tsx';
import { finishCard } from './finishCard.ts';

/** Chooses how the application looks on this device. */
export default function ThemeDialog(props: SetupDialogProps) {
  return (
    <FadeOut isOpen={props.isOpen} ms={300}>
      <CardDialog
        title="Pick a theme"
        icon={Palette}
        isChanged={false}
        onClose={props.onClose}
        save={() => finishCard('theme', props)}
        saveLabel="Use this"
      >
        <p className="text-ink-2">Persists per device. You can change this any time under Profile → Appearance.</p>
        <ThemePicker />
      </CardDialog>
    </FadeOut>
  );
}
