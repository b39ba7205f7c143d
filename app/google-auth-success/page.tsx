export default function GoogleAuthSuccessPage() {
  return null;
}
