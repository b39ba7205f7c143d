export default function WhatsNewModal() {
  return null;
}
