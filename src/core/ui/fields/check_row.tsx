import { ToggleRow, type ToggleRowProps } from './toggle_row';

/** A choice or a consent that holds when its form is sent. */
export const CheckRow = (props: ToggleRowProps) => <ToggleRow kind="check" {...props} />;
