import './typing.css';

/** Three dots that fade in turn. */
export function TypingDots() {
  return (
    <span className="tlm-typing-dots" aria-hidden="true">
      <i />
      <i />
      <i />
    </span>
  );
}
