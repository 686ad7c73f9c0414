import { useEffect, useEffectEvent, useState } from 'react';

/** What a page reads when it opens, undefined until then. A page that shows again keeps what it has. */
export function useReadOnce<Value>(read: () => Promise<Value>): Value | undefined {
  const [value, setValue] = useState<Value>();
  const isRead = value !== undefined;
  const readNow = useEffectEvent(read);
  useEffect(() => {
    if (!isRead) void readNow().then(setValue);
  }, [isRead]);
  return value;
}
