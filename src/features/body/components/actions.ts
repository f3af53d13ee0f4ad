import { useMoveFocus } from '@/ui';

/** For lists whose rows are removed without a question. The focus goes on at the title in `list`. */
export const useRemoval = () => {
  const [list, moveFocus] = useMoveFocus('title');
  const removing = (remove: () => unknown) => () => {
    remove();
    moveFocus();
  };
  return { list, removing };
};
