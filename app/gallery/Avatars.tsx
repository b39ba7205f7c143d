import { Avatar } from '#components/people/Avatar.tsx';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { people } from './sample.ts';
import { Specimen } from './Specimen.tsx';

const SIZES = ['xs', 'sm', 'md', 'lg'] as const;
const [mara, theo, ines, priya, jonas] = people;

export default function Avatars() {
  return (
    <div className="grid gap-5 sm:grid-cols-2">
      <Specimen label="Initials and pictures">
        {SIZES.map((size) => (
          <UserAvatar key={size} user={mara} size={size} />
        ))}
        {SIZES.map((size) => (
          <UserAvatar key={size} user={{ ...theo, image_url: '/apple-touch-icon.png' }} size={size} />
        ))}
      </Specimen>
      <Specimen label="Without a colour, with a picture that is gone, with a text of its own">
        <UserAvatar user={jonas} />
        <UserAvatar user={{ ...priya, image_url: 'data:,' }} />
        <Avatar name="+12" reducted={false} />
      </Specimen>
      <Specimen label="Last seen, run by a bot, both">
        <UserAvatar user={theo} showLastActive />
        <UserAvatar user={ines} size="sm" isBot />
        <UserAvatar user={theo} showLastActive isBot />
      </Specimen>
      <Specimen label="Buttons: to open, to remove">
        <UserAvatar user={priya} onClick={() => undefined} portalTooltip />
        <UserAvatar user={ines} onClick={() => undefined} removeOnClick />
      </Specimen>
    </div>
  );
}
