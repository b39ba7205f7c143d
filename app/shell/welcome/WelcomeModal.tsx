import { X } from 'lucide-react';
import { useState } from 'react';
import { EmojiRain } from '#components/chat/rain/EmojiRain.tsx';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import type { DialogPropsByName } from '../../dialogs.ts';
import { OwnAvatar } from '../OwnAvatar.tsx';

type WelcomeModalProps = DialogPropsByName['welcome'];

const WELCOME_EMOJIS = ['👋', '🎉', '✨', '🚀', '💜'];

/** Greets somebody new, and offers to show them around. */
export default function WelcomeModal({ isOpen, ...ways }: WelcomeModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={200}>
      <Welcome {...ways} />
    </FadeOut>
  );
}

function Welcome({ onClose, onStartTour }: Omit<WelcomeModalProps, 'isOpen'>) {
  const [step, setStep] = useState<0 | 1>(0);
  const title = step === 0 ? 'Welcome' : 'Where would you like to start?';
  return (
    <Dialog name={title} isSticky onClose={onClose} className="relative w-120">
      <header className="flex-none px-8 pt-7 max-sm:px-5 max-sm:pt-5">
        <p className="tlm-wordmark text-[27px] leading-[44px]">Tallowmere</p>
        <h2 className="mt-3 text-20 font-semibold">{title}</h2>
        <span className="absolute top-3 right-3">
          <IconButton Icon={X} label="Close" size="md" onClick={onClose} />
        </span>
      </header>
      <div className="tlm-scrollbar flex min-h-0 flex-1 flex-col gap-3 overflow-y-auto px-8 pt-2 pb-6 text-[14px] leading-[22px] text-ink-2 max-sm:px-5 max-sm:pb-5">
        {step === 0 ? <Greeting /> : <WaysToStart />}
      </div>
      <footer className="tlm-dialog-foot px-8 py-4 max-sm:flex-col-reverse max-sm:px-5 max-sm:[&>button]:h-11">
        {step === 0 ? (
          <button
            key="on"
            ref={passFocusOn}
            type="button"
            className="tlm-btn btn-primary"
            {...oncePerPress(() => setStep(1))}
          >
            Continue
          </button>
        ) : (
          <>
            <button type="button" className="tlm-btn btn-secondary" {...oncePerPress(onClose)}>
              I'll explore on my own
            </button>
            <button type="button" className="tlm-btn btn-primary" {...oncePerPress(onStartTour)}>
              Show me where things are
            </button>
          </>
        )}
      </footer>
    </Dialog>
  );
}

function Greeting() {
  return (
    <>
      <p className="text-ink">Thanks for signing up. We're really glad you're here.</p>
      <blockquote className="my-1 border-l-2 border-[var(--tlm-brand)] py-0.5 pl-4 text-16 font-medium text-ink">
        Tallowmere exists to help people do good work together, with clarity and trust.
      </blockquote>
      <p>
        That sentence guides how we build everything. We want Tallowmere to make running your business feel less chaotic
        and more like the work you actually wanted to be doing.
      </p>
      <p>
        On the next screen you can take a quick tour to see where everything lives — or jump straight in if you'd rather
        explore on your own.
      </p>
      <Emojis />
    </>
  );
}

/** Each lets it rain. */
function Emojis() {
  const isCalm = useMediaQuery('(prefers-reduced-motion: reduce)');
  const [rain, setRain] = useState<{ readonly emojis: readonly string[]; readonly shower: number }>();
  if (isCalm) return null;
  return (
    <>
      <p className="-ml-2 flex gap-1">
        {WELCOME_EMOJIS.map((emoji) => (
          <button
            key={emoji}
            type="button"
            className="size-10 rounded-control text-20 hover:bg-fill"
            aria-label={`Rain ${emoji}`}
            onClick={() => setRain({ emojis: [emoji], shower: (rain?.shower ?? 0) + 1 })}
          >
            {emoji}
          </button>
        ))}
      </p>
      {rain && <EmojiRain key={rain.shower} emojis={rain.emojis} onComplete={() => setRain(undefined)} />}
    </>
  );
}

function WaysToStart() {
  return (
    <>
      <p>You can take a quick tour to see where things are, or skip it and start using Tallowmere on your own.</p>
      <p className="text-12 text-ink-3">You can replay this anytime from Settings → Replay welcome tour.</p>
      <p className="mt-2 flex items-center gap-3 text-ink">
        <OwnAvatar size="xs" className="ml-1 ring-offset-raised" />
        That's the menu in the top right.
      </p>
    </>
  );
}
