/*
 * Shows the avatar components in their sizes and states, fed from the shared sample people and
 * clients. Most of the specimens are fixed. Two pieces of state make the rest respond: the person
 * selected in the group of three, and the file handed back by the picture chooser.
 */
import { useState } from 'react';
import type { ChosenFile } from '#components/files/upload/chosenFile.ts';
import { PictureChoice } from '#components/files/upload/PictureChoice.tsx';
import { Avatar } from '#components/people/Avatar.tsx';
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { InitialsAvatar } from '#components/people/InitialsAvatar.tsx';
import { UserAvatar } from '#components/people/UserAvatar.tsx';
import { clients, people } from '#testing/samples/agency.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Also walked by index to pick clients for the company avatars, so the samples need at least as
 * many clients as there are sizes here, and each of those needs a name and a colour.
 */
const SIZES = ['xs', 'sm', 'md', 'lg'] as const;
/**
 * Taken by position, so reordering the sample people changes who appears in which specimen. Where
 * a specimen needs another image_url, it spreads the person into a new object and leaves the
 * shared sample as it was.
 */
const [mara, theo, ines, priya, jonas] = people;

/**
 * Marks just the first person as owner, on copies, so the groups drawn straight from people carry
 * no mark from here.
 */
const owned = people.map((user, at) => ({ ...user, isOwner: at === 0 }));

export default function Avatars() {
  // Starts on the second person, who is among the first three shown in the selectable group. The
  // assertion means the samples must hold at least two people.
  const [selectedId, setSelectedId] = useState(people[1]!.id);
  // Undefined until a file is chosen. The value goes back into PictureChoice, which makes this
  // component the owner of the choice.
  const [picture, setPicture] = useState<ChosenFile>();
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
        <UserAvatar user={priya} onClick={() => undefined} />
        <UserAvatar user={ines} onClick={() => undefined} removeOnClick />
      </Specimen>
      <Specimen label="Groups, with an owner">
        {SIZES.map((size) => (
          <AvatarGroup key={size} users={owned} size={size} />
        ))}
      </Specimen>
      <Specimen label="Groups of one, three and all, to choose from and to remove">
        <AvatarGroup users={people.slice(0, 1)} />
        <AvatarGroup users={people.slice(0, 3)} selectedId={selectedId} onItemClick={setSelectedId} />
        <AvatarGroup users={owned} reduce={false} removeOnClick portalTooltip={false} onItemClick={() => undefined} />
      </Specimen>
      <Specimen label="Companies">
        {SIZES.map((size, at) => (
          <InitialsAvatar key={size} name={clients[at]!.name} color={clients[at]!.color!} size={size} />
        ))}
      </Specimen>
      <Specimen label="A picture is chosen">
        <PictureChoice name="Priya Nair" color="#009688" picture={picture} onChoose={setPicture} />
      </Specimen>
      <Specimen label="Loading">
        <AvatarSkeleton width={32} height={32} />
        <AvatarSkeleton width="60%" height={32} />
      </Specimen>
    </div>
  );
}
