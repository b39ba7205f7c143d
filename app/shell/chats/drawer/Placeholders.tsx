import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';

interface PlaceholdersProps {
  readonly count: number;
  /** What is loading, where the place itself doesn't say it. */
  readonly text?: string;
}

/** Hold the place of chats that are on their way. */
export function Placeholders({ count, text }: PlaceholdersProps) {
  return (
    <div aria-busy="true" className="grid gap-1 px-2 py-1">
      {text && <p className="text-12 text-ink-3">{text}</p>}
      {Array.from({ length: count }, (_, at) => (
        <AvatarSkeleton key={at} width="100%" height={28} />
      ))}
    </div>
  );
}
