import { answeredOrFound, spend } from '../../core/changes/spend'
import { BadResponseException, isRefusal, UnclearOutcomeException } from '../../core/errors'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { PendingRefueling } from './pendingRefueling'
import { Refueling } from './refueling'
import { type IndoorTransactionRequest, type PumpTransactionRequest, RefuelingRepository } from './refuelingRepository'
import { noteRefueling } from './runningRefueling'

const repository = () => services.get(RefuelingRepository)
const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** Releases a pump, once, and answers the id of the refuelling. */
export const releasePump = (request: PumpTransactionRequest) =>
  begin({
    type: 'PREPAYMENT',
    name: `pump ${request.pumpNumber} at ${request.locationCode}`,
    send: () => repository().startPumpTransaction(request),
    async find() {
      const pending = await repository().currentPending()
      return pending?.pumpNumber === request.pumpNumber && pending.locationCode === request.locationCode
        ? pending.transactionId
        : null
    },
    unclear: t('ext.refueling.at_pump.setup.unclear'),
  })

/** Pays what the till has listed, once, and answers its id. */
export const payAtTill = (request: IndoorTransactionRequest) =>
  begin({
    type: 'INDOOR',
    transactionId: request.transactionId,
    name: `till ${request.transactionId}`,
    async send() {
      await repository().processIndoorTransaction(request)
      return request.transactionId
    },
    async find() {
      const refueling = await repository().currentRefueling(request.transactionId)
      return refueling && refueling.status !== 'INITIAL' ? request.transactionId : null
    },
    unclear: t('refueling.indoor.setup.unclear'),
  })

interface Beginning {
  type: 'PREPAYMENT' | 'INDOOR'
  /** Where that is known beforehand. */
  transactionId?: number
  name: string
  send: () => Promise<number | null>
  /** What has become of it, when no answer says so. */
  find: () => Promise<number | null>
  unclear: string
}

async function begin({ type, transactionId, name, send, find, unclear }: Beginning) {
  let isRefused = false
  await noteRefueling({ type, transactionId })
  try {
    const id = await spend<number>({
      name,
      async send() {
        try {
          const begun = await answeredOrFound(send, find)
          if (begun === null) throw new BadResponseException('No refuelling has begun')
          return begun
        } catch (error) {
          isRefused = isRefusal(error)
          throw error
        }
      },
      async look() {
        // It may be refused for having been done already.
        const found = await find()
        // What was sent last may still be on its way through the back end.
        return found ?? (isRefused ? null : pause(2000).then(find))
      },
      changes: [PendingRefueling, Refueling],
      reread: () => repository().rereadPendingRefueling(),
      unclear,
    })
    await noteRefueling({ type, transactionId: id })
    return id
  } catch (error) {
    // The next start looks what has become of it.
    if (!(error instanceof UnclearOutcomeException)) await noteRefueling(null)
    throw error
  }
}
