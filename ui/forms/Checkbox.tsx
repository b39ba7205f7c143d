import { useImperativeHandle, useLayoutEffect, useRef, type ComponentProps } from 'react';

interface CheckboxProps extends Omit<ComponentProps<'input'>, 'type'> {
  /** Some of what it stands for is on, some off; shown whatever `checked` says. */
  readonly indeterminate?: boolean;
}

export function Checkbox({ indeterminate = false, className = '', ref, ...others }: CheckboxProps) {
  const box = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => box.current!, []);
  // After every rendering, since the browser ends this state with each click.
  useLayoutEffect(() => {
    box.current!.indeterminate = indeterminate;
  });
  return <input {...others} ref={box} type="checkbox" className={`tlm-checkbox ${className}`} />;
}
