export default function AcceptGuestInvitePage() {
  return null;
}
