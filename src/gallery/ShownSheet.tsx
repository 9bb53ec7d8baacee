import { sheet } from '../core/navigation/route'
import { SheetView } from '../core/ui/screens/SheetView'
import type { SheetScreen } from '../core/ui/screens/sheet'

/** A sheet within its example. */
export const ShownSheet = <A, R>({ of: { sheet: view }, args }: { of: SheetScreen<A, R>; args: A }) => (
  <div style={{ position: 'relative', height: 560, margin: '0 -16px' }}>
    <SheetView kind={sheet('gallery', { draggable: false })} sheet={view as never} args={args} close={() => {}} />
  </div>
)
