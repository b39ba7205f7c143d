import type { FeedMode } from './useFeedSections.ts';

const TEXTS: Readonly<Record<FeedMode, readonly [sign: string, title: string, text: string]>> = {
  today: ['🎉', 'All clear for today', 'Nothing left on your list. New and due work will show up here as it lands.'],
  later: ['🔖', 'Nothing saved for later', 'Tap the bookmark on any task to save it here for later.'],
  waiting: ['🎉', "Nobody's waiting on you", "No open tasks have you marked as who they're waiting on."],
  attention: ['📭', 'Your feed is quiet', 'No tasks need your attention right now.'],
};

export function NothingListed({ mode }: { readonly mode: FeedMode }) {
  const [sign, title, text] = TEXTS[mode];
  return (
    <section className="tlm-empty">
      <span aria-hidden className="mb-1 text-28">
        {sign}
      </span>
      <strong>{title}</strong>
      {text}
    </section>
  );
}
