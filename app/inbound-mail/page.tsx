export default function InboundMailPage() {
  return null;
}
