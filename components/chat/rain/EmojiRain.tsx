/*
 * Turns a list of emojis into randomly placed drops, lets CSS animate them and removes them once
 * the slowest has landed. The drops are drawn by lot once per list, and the timer, the end of the
 * shower and the hiding all hang on that same array.
 */
import './rain.css';
import { type CSSProperties, useEffect, useEffectEvent, useMemo, useState } from 'react';

interface EmojiRainProps {
  /** Keep the same list for the same shower. */
  readonly emojis: readonly string[];
  readonly onComplete: () => void;
}

const between = (least: number, most: number) => least + Math.random() * (most - least);

/** Lets emojis fall once over the box around it, which must be positioned. They stand in nobody's way. */
export function EmojiRain({ emojis, onComplete }: EmojiRainProps) {
  const drops = useMemo(() => {
    // No emojis give no drops. Otherwise there are five for each within 8 and 50: one emoji gives
    // 8, three give 15, twelve give 50.
    const count = emojis.length && Math.min(50, Math.max(8, 5 * emojis.length));
    return Array.from({ length: count }, (_, at) => ({
      emoji: emojis[at % emojis.length]!,
      left: between(0, 100),
      size: between(24, 40),
      seconds: between(2, 3),
      delay: between(0, 0.8),
      drift: between(-30, 30),
      spin: between(-180, 180),
    }));
  }, [emojis]);

  // Holds the finished drops themselves instead of a flag, so a new list shows at once without a
  // reset.
  const [fallen, setFallen] = useState<typeof drops>();
  // An effect event, so a new onComplete from the parent does not start the timer again.
  const end = useEffectEvent(() => {
    setFallen(drops);
    onComplete();
  });
  useEffect(() => {
    // A drop of 2.5 seconds delayed by 0.5 ends the shower after 3100 ms. Without drops, -0.1
    // makes the wait 0, so onComplete still gets its call.
    const last = Math.max(-0.1, ...drops.map(({ seconds, delay }) => seconds + delay));
    const ending = setTimeout(() => end(), 1000 * last + 100);
    return () => clearTimeout(ending);
  }, [drops]);

  if (drops.length === 0 || fallen === drops) return null;
  return (
    <div aria-hidden="true" className="pointer-events-none absolute inset-0 z-50 overflow-hidden">
      {drops.map(({ emoji, left, size, seconds, delay, drift, spin }, at) => (
        <span
          key={at}
          className="tlm-emoji-drop"
          style={
            {
              left: `${left}%`,
              fontSize: size,
              animationDuration: `${seconds}s`,
              animationDelay: `${delay}s`,
              '--drift': `${drift}px`,
              '--spin': `${spin}deg`,
            } as CSSProperties
          }
        >
          {emoji}
        </span>
      ))}
    </div>
  );
}
