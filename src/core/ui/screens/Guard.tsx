import { Component, type ReactNode } from 'react'
import type { VyrScreenModel } from './screenModel'

interface Props {
  model: Pick<VyrScreenModel, 'fail'>
  children: ReactNode
}

/** Data that a view can't show are an error of its model, and break nothing around it. */
export class Guard extends Component<Props> {
  override state = { broken: false }
  static getDerivedStateFromError = () => ({ broken: true })

  override componentDidCatch(error: unknown) {
    this.props.model.fail(error)
  }

  override render() {
    return this.state.broken ? null : this.props.children
  }
}
