import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';

interface MessagePlaceholdersProps {
  /** Else the messages are there and their place is looked for. Should that take long, they show meanwhile. */
  readonly isLoading: boolean;
}

/** Covers a list of messages, its day included, until they stand where they are to be read. */
export function MessagePlaceholders({ isLoading }: MessagePlaceholdersProps) {
  return (
    <div
      aria-hidden="true"
      className={`absolute inset-0 z-1 flex flex-col justify-end gap-4 bg-surface p-4 ${isLoading ? '' : 'tlm-chat-opening'}`}
    >
      {[0, 1, 2, 3, 4].map((row) => (
        <div key={row} className="flex gap-2.5">
          <AvatarSkeleton width={32} height={32} />
          <AvatarSkeleton width={200} height={40} />
        </div>
      ))}
    </div>
  );
}
