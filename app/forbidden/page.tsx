export default function ForbiddenPage() {
  return null;
}
